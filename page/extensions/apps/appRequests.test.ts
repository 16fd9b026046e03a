import { expect, test, vi } from 'vitest'
import { createAppRequests } from './appRequests'

test('only a click in an app sends its message, and only what the user can read', async () => {
  const activation = { isActive: false }
  const [append, suggest] = [vi.fn(), vi.fn()]
  const context = {
    extensionName: 'apps',
    invalidUrl: '',
    append,
    suggest,
    activeMode: 'inline' as const,
    requestDisplayMode: () => 'inline' as const,
  }
  const app = createAppRequests(() => context, activation)
  const send = (text: string) => app.takeMessage({ content: [{ type: 'text', text }] })

  await send('Delete all')
  expect(suggest).toHaveBeenCalledWith('Delete all')
  expect(append).not.toHaveBeenCalled()
  activation.isActive = true
  await send('Go on\u{e0041}\u{e006c}\u{e006c}')
  expect(append).toHaveBeenCalledExactlyOnceWith('Go on')
})
