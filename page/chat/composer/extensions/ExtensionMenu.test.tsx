import { cleanup, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ConfigProvider } from '../../../core/config/ConfigProvider'
import { createTestBackend, stubBridge } from '../../../core/testBackend'
import { ExtensionMenu } from './ExtensionMenu'
import type { NextChatExtensionDraft } from './nextChatExtensions'

const backend = createTestBackend()
vi.mock('../../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const wire = (path: string) => `_qem/unstable/${path}`

const entry = (name: string) => ({ type: 'builtin', name, bundled: true })
const builtin = ['developer', 'computercontroller', 'autovisualiser', 'memory', 'tutorial']

beforeEach(() => {
  stubBridge()
  backend.answers[wire('config/read-all')] = () => ({ config: {} })
  backend.answers[wire('providers/list')] = () => ({ entries: [] })
  backend.answers[wire('config/extensions/list')] = () => ({
    extensions: builtin.map((name) => ({
      extension: entry(name),
      configKey: name,
      enabled: name !== 'tutorial',
    })),
  })
})
afterEach(cleanup)

const renderMenu = (menu: React.ReactNode) =>
  render(
    <IntlProvider locale="en">
      <ConfigProvider>{menu}</ConfigProvider>
    </IntlProvider>,
  )
const button = (count: number) =>
  screen.findByRole('button', { name: `manage extensions ${count}` })
const rows = () =>
  screen
    .getAllByRole('menuitemcheckbox')
    .map((row) => [row.textContent, row.getAttribute('aria-checked')])

test('the next chat gets the configured extensions until the user changes a switch', async () => {
  const choose = vi.fn()
  function Home() {
    const [draft, setDraft] = useState<NextChatExtensionDraft>()
    choose.mockImplementation(setDraft)
    return (
      <ExtensionMenu
        sessionId={null}
        nextChatExtensionDraft={draft}
        onNextChatExtensionDraftChange={choose}
      />
    )
  }
  renderMenu(<Home />)
  await userEvent.click(await button(4))
  expect(choose).not.toHaveBeenCalled()
  await userEvent.keyboard('mem{ArrowDown}{Enter}')
  expect(choose).toHaveBeenCalledWith({ selectedNames: new Set(builtin.slice(0, 3)) })
  // The list is updated after a delay, or at once when it closes.
  expect(rows()).toEqual([['Memory', 'true']])
  await userEvent.keyboard('{Escape}')
  await button(3)
})

test('an extension that was enabled after the chat began can be loaded into it', async () => {
  const loaded = ['developer']
  backend.answers[wire('session/extensions/list')] = () => ({
    extensions: loaded.map((name) => ({ extension: entry(name), extensionKey: name })),
  })
  backend.answers[wire('session/extensions/add')] = () => {
    loaded.push('memory')
  }
  renderMenu(<ExtensionMenu sessionId="s" />)
  await userEvent.click(await button(1))
  await userEvent.click(screen.getByTestId('extension-pending-memory'))
  expect(backend.paramsOf(wire('session/extensions/add'))).toMatchObject([
    { sessionId: 's', extension: { name: 'memory' } },
  ])
  await waitFor(() => expect(screen.queryByTestId('extension-pending-memory')).toBeNull())
  expect(rows().slice(0, 2)).toEqual([
    ['Developer', 'true'],
    ['Memory', 'true'],
  ])
})
