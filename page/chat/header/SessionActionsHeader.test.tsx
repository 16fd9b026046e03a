/*
 * Tests the header with its menu and dialogs against a fake backend that takes the place of the
 * socket stream. Each test sets or holds the answer to a backend method, acts through the menu
 * like a user, and checks visible texts, app events or the parameters that were sent. The tests
 * share the backend, so its default answers and its received messages are reset before each one.
 */
import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { cleanup, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { IntlProvider } from 'react-intl'
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import { AppEvents, onAppEvent } from '../../core/appEvents'
import type { SessionRecord } from '../../core/session/sessionRecord'
import { createTestBackend, stubBridge } from '../../core/testBackend'
import { Toasts } from '../../ui/toasts/Toasts'
import { SessionActionsHeader } from './SessionActionsHeader'

const backend = createTestBackend()
// Vitest hoists this call above the line that creates `backend`. That works because `backend` is
// read only when a stream is opened, which must not happen while the modules are still being
// imported.
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

const rename = '_qem/unstable/session/rename'
const exported = '_qem/unstable/session/export'
const diagnostics = '_qem/unstable/diagnostics/get'

const record: SessionRecord = {
  id: 's1',
  name: 'Draft',
  working_dir: '/work',
  created_at: '',
  updated_at: '',
  message_count: 2,
  extension_data: {},
  model_config: null,
}

function Header() {
  const [session, setSession] = useState(record)
  return (
    <IntlProvider locale="en">
      <SessionActionsHeader session={session} onSessionChange={setSession} />
      <Toasts />
    </IntlProvider>
  )
}

/**
 * A copy taken before any test replaces an answer. Assigning it back restores the defaults.
 */
const usualAnswers = { ...backend.answers }
beforeEach(() => {
  Object.assign(backend.answers, usualAnswers)
  backend.received.length = 0
  stubBridge()
})
afterEach(cleanup)
afterAll(() => vi.unstubAllGlobals())

/**
 * The accessible name starts with the session's name, which some tests change, so only its end is
 * matched.
 */
const menu = () => screen.findByRole('button', { name: /: Session actions$/ })

/**
 * Opens the menu and picks an action. Returns the user, so that a test can go on with the same
 * keyboard and pointer state.
 */
async function choose(action: string) {
  const user = userEvent.setup()
  await user.click(await menu())
  await user.click(await screen.findByRole('menuitem', { name: action }))
  return user
}
test('renames a session, and keeps the typed name after an error', async () => {
  const renamed = vi.fn()
  const stop = onAppEvent(AppEvents.SESSION_RENAMED, renamed)
  render(<Header />)
  const user = await choose('Rename session')
  const field = await screen.findByRole('textbox')
  // The dialog opens only after the menu has closed, so typing has to wait until the field has the
  // focus.
  await waitFor(() => expect(document.activeElement).toBe(field))
  await user.clear(field)
  expect(screen.getByRole('button', { name: 'Save' })).toHaveProperty('disabled', true)

  // The toast is expected to show the third argument as the reason, not the general message before
  // it.
  backend.answers[rename] = () => {
    throw new RequestError(-32603, 'Internal error', 'The disk is full')
  }
  await user.type(field, '  Report {Enter}')
  expect(await screen.findByText('Failed to rename session: The disk is full')).toBeTruthy()
  // The field keeps the spaces as typed, while the request checked below carries the trimmed name.
  expect(field).toHaveProperty('value', '  Report ')

  backend.answers[rename] = () => ({})
  await user.keyboard('{Enter}')
  await waitFor(async () => expect((await menu()).textContent).toBe('Report'))
  expect(screen.queryByRole('dialog')).toBeNull()
  expect(backend.paramsOf(rename).at(-1)).toEqual({ sessionId: 's1', title: 'Report' })
  const detail = { sessionId: 's1', newName: 'Report', userInitiated: true }
  // One call in all, so the failed attempt dispatched no event.
  expect(renamed.mock.calls).toEqual([[detail]])
  stop()
})

test('the rename dialog can be closed while a request hangs', async () => {
  const answer = backend.hold(rename)
  render(<Header />)
  const user = await choose('Rename session')
  // The field starts with 'Draft' and typing appends to it. Escape arrives while the held request
  // is still waiting.
  await user.type(await screen.findByRole('textbox'), ' two{Enter}{Escape}')
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  // Closing the dialog doesn't cancel the rename, so the late answer still changes the name.
  answer({})
  await waitFor(async () => expect((await menu()).textContent).toBe('Draft two'))
})

test('a session can’t be duplicated twice at the same time', async () => {
  const created = vi.fn()
  const stop = onAppEvent(AppEvents.SESSION_CREATED, created)
  const answer = backend.hold('session/fork')
  render(<Header />)
  const user = await choose('Duplicate session')
  await user.click(await menu())
  const item = await screen.findByRole('menuitem', { name: 'Duplicate session' })
  expect(item.getAttribute('aria-disabled')).toBe('true')
  answer({ sessionId: 's2' })
  expect(await screen.findByText('Session duplicated')).toBeTruthy()
  expect(backend.paramsOf('session/fork')).toHaveLength(1)
  expect(created).toHaveBeenCalledOnce()
  stop()
})

test('data that arrives after its dialog was closed is not shown', async () => {
  const answerFirst = backend.hold(exported)
  render(<Header />)
  const user = await choose('View session JSON')
  expect(await screen.findByText('Loading JSON...')).toBeTruthy()
  await user.keyboard('{Escape}')
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())

  const answerSecond = backend.hold(exported)
  await choose('View session JSON')
  // Both requests have been started by now. The older answer comes first and must be dropped,
  // although the dialog is open again for the same kind of data.
  answerFirst({ data: '{"name":"first"}' })
  answerSecond({ data: '{"name":"second"}' })
  expect(await screen.findByText('"second"')).toBeTruthy()
  expect(screen.queryByText('"first"')).toBeNull()
})

test('model interactions are shown as a tree, with long texts in full on a click', async () => {
  // 150 + 31 = 181 characters, one more than the longest text that the tree shows whole.
  const long = `${'a'.repeat(150)}${'b'.repeat(31)}`
  // The blank lines are dropped. The JSON line becomes entry 0, and `no JSON` is kept as a string
  // in entry 1.
  const content = `{"content-type":"${long}"}\n\nno JSON\n`
  const llm = [{ path: 'log.0.jsonl', truncated: true, content }]
  backend.answers[diagnostics] = () => ({ report: { logs: { llm } } })
  const writeClipboardText = vi.fn(async () => {})
  Object.assign(stubBridge(), { writeClipboardText })
  render(<Header />)
  const user = await choose('View recent model interactions')
  expect(await screen.findByText('"no JSON"')).toBeTruthy()
  // Root, log, `entries` and entry are depths 0 to 3, and nodes at depth 3 start closed, so entry
  // 0 has to be opened first.
  await user.click(screen.getByRole('button', { name: '0: { 1 key }' }))
  await user.click(screen.getByTitle('root[0].entries[0]["content-type"]'))
  await user.click(await screen.findByRole('button', { name: 'Copy text' }))
  expect(writeClipboardText).toHaveBeenCalledWith(long)
})

test('a loading error closes the dialog and shows the reason', async () => {
  // A report without `logs` fails the schema check, which makes the load fail.
  backend.answers[diagnostics] = () => ({ report: {} })
  render(<Header />)
  await choose('View recent model interactions')
  expect(await screen.findByText(/^Failed to load model interactions: The report/)).toBeTruthy()
  expect(screen.queryByRole('dialog')).toBeNull()
})
