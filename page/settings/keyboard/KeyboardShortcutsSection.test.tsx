/*
 * Checks the shortcut settings as a user meets them: the section is rendered against a stubbed
 * host, and the tests read the stored shortcuts back from the stub's settings object. A test has
 * to call open first, because that replaces settings and puts the platform and the message box on
 * hostBridge.
 */
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defaultKeyboardShortcuts, type KeyboardShortcuts } from '../../../bridge/settings'
import { stubHost } from '../../providers/testProviders'
import { Toasts } from '../../ui/toasts/Toasts'
import { KeyboardShortcutsSection } from './KeyboardShortcutsSection'

let settings: Record<string, unknown>
/**
 * Response 0 agrees to the question. A test that wants a refusal queues response 1 for a single
 * call, after which 0 applies again.
 */
const showMessageBox = vi.fn(async (_question: object) => ({ response: 0 }))
const shortcuts = () => settings.keyboardShortcuts as KeyboardShortcuts

beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue()
  // Forgets the calls of earlier tests but keeps the default answer, so toHaveBeenCalledOnce
  // counts from zero.
  showMessageBox.mockClear()
})
afterEach(cleanup)

async function open(change: Partial<KeyboardShortcuts> = {}) {
  settings = stubHost({}, { keyboardShortcuts: { ...defaultKeyboardShortcuts, ...change } })
  // On Linux, Control and CommandOrControl mean the same key, which the conflict between Find and
  // New Chat relies on.
  Object.assign(hostBridge, { platform: 'linux', showMessageBox })
  render(
    <IntlProvider locale="en">
      <Toasts />
      <KeyboardShortcutsSection />
    </IntlProvider>,
  )
  // The section shows a loading text until it has the shortcuts, so wait for a row before acting.
  await screen.findByRole('switch', { name: 'Find' })
}
const toggle = (name: string) => userEvent.click(screen.getByRole('switch', { name }))

test('a shortcut that is switched on gets its default keys, after asking if they are taken', async () => {
  await open({ find: null, newChat: 'Control+F' })
  showMessageBox.mockResolvedValueOnce({ response: 1 })
  await toggle('Find')
  await waitFor(() => expect(showMessageBox).toHaveBeenCalledOnce())
  expect(shortcuts()).toMatchObject({ find: null, newChat: 'Control+F' })

  await toggle('Find')
  await waitFor(() => expect(shortcuts().find).toBe('CommandOrControl+F'))
  expect(shortcuts().newChat).toBeNull()
  await screen.findByText('Restart Required')
})

test("a change keeps another window's changes, and a reset restores all defaults", async () => {
  await open()
  // Stands for a write by another window after the section has read its values. The toggle below
  // must not put the old screenshot keys back.
  settings.keyboardShortcuts = { ...shortcuts(), screenshot: 'F9' }
  await toggle('Quick Launcher')
  await waitFor(() => expect(shortcuts().quickLauncher).toBeNull())
  expect(shortcuts().screenshot).toBe('F9')
  expect(screen.queryByText('Restart Required')).toBeNull()

  await userEvent.click(screen.getByRole('button', { name: 'Reset All Shortcuts' }))
  await waitFor(() => expect(shortcuts()).toEqual(defaultKeyboardShortcuts))
})

// Ctrl+Shift+R is recorded but cannot be saved, because it is reserved. A lone G is refused for a
// global action, so the field keeps waiting, while F9 is accepted.
test.each([
  { action: 'Settings', keys: { key: 'n', ctrlKey: true }, recorded: 'Ctrl+N', canSave: true },
  {
    action: 'Settings',
    keys: { key: 'R', ctrlKey: true, shiftKey: true },
    recorded: 'Ctrl+Shift+R',
  },
  { action: 'Focus Qem Window', keys: { key: 'g' } },
  { action: 'Focus Qem Window', keys: { key: 'F9' }, recorded: 'F9', canSave: true },
])('for "$action" the held keys $keys record "$recorded" and do nothing else', async (row) => {
  const { action, keys, recorded, canSave = false } = row
  await open()
  await userEvent.click(screen.getByRole('button', { name: `Change: ${action}` }))
  // fireEvent returns false when a handler called preventDefault, hence the negation.
  const isSwallowed = (press: object) =>
    !fireEvent.keyDown(document.activeElement ?? document.body, press)
  expect(isSwallowed(keys)).toBe(true)
  expect(isSwallowed({ ...keys, repeat: true })).toBe(true)
  // A second try without a click on the field.
  if (recorded) expect(isSwallowed({ key: 'w', ctrlKey: true })).toBe(true)
  screen.getByRole('button', { name: recorded ?? 'Press shortcut...' })
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Save' }).disabled).toBe(!canSave)
})

test('keys that could not be stored stay in the recorder', async () => {
  await open()
  // Replaced after open, so that the section loads normally and just the save fails.
  Object.assign(hostBridge, {
    setSetting: async () => {
      throw new Error('The disk is full')
    },
  })
  await userEvent.click(screen.getByRole('button', { name: 'Change: Settings' }))
  await userEvent.keyboard('{F9}')
  await userEvent.click(screen.getByRole('button', { name: 'Save' }))
  await screen.findByText('Failed to save "Settings"')
  screen.getByRole('button', { name: 'F9' })
})
