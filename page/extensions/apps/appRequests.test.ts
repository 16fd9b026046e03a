import { afterEach, expect, test, vi } from 'vitest'
import { AppActivation } from './appActivation'
import { createAppRequests } from './appRequests'

afterEach(() => void vi.useRealTimers())

test('a click in an app sends what the user can read, but not just after the app has floated', async () => {
  vi.useFakeTimers()
  const activation = new AppActivation()
  const [append, suggest] = [vi.fn(), vi.fn()]
  const context = {
    extensionName: 'apps',
    invalidUrl: '',
    append,
    suggest,
    activeMode: 'inline' as 'inline' | 'pip',
    requestDisplayMode: () => {
      context.activeMode = 'pip'
      return context.activeMode
    },
  }
  const app = createAppRequests(() => context, activation)
  const send = (text: string) => app.takeMessage({ content: [{ type: 'text', text }] })

  app.switchMode('pip', [])
  activation.report(true)
  await send('Delete all')
  expect(suggest).toHaveBeenCalledWith('Delete all')
  expect(append).not.toHaveBeenCalled()
  vi.advanceTimersByTime(6000)
  app.switchMode('pip', [])
  await send('Go on\u{e0041}\u{e006c}\u{e006c}')
  expect(append).toHaveBeenCalledExactlyOnceWith('Go on')
})
