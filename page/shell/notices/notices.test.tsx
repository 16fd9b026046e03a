import { act, cleanup, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import type { ReactNode } from 'react'
import { IntlProvider } from 'react-intl'
import { toast } from 'react-toastify'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { HostEventListener } from '../../../bridge/hostEvents'
import type { UpdaterEvent } from '../../../bridge/records/updates'
import { Toasts } from '../../ui/toasts/Toasts'
import { AnnouncementModal } from './AnnouncementModal'
import { AppUpdateToasts } from './AppUpdateToasts'
import { TelemetryConsentPrompt } from './TelemetryConsentPrompt'

const read = vi.fn()
const upsert = vi.fn()
const config = { read, upsert }
vi.mock('../../core/config/ConfigProvider', () => ({ useConfig: () => config }))

let tellPage: HostEventListener<'updater-event'>
let seenAnnouncementIds: string[]
const snoozeUpdate = vi.fn(async () => {})
const installUpdate = vi.fn()

beforeEach(() => {
  seenAnnouncementIds = ['old']
  vi.stubGlobal('hostBridge', {
    on: (_name: string, listener: typeof tellPage) => {
      tellPage = listener
    },
    off: () => {},
    snoozeUpdate,
    installUpdate,
    getSetting: async () => seenAnnouncementIds,
    setSetting: async (_key: string, ids: string[]) => {
      seenAnnouncementIds = ids
    },
  })
})

afterEach(() => {
  act(() => toast.dismiss())
  cleanup()
  vi.resetAllMocks()
})

const open = (notice: ReactNode) =>
  render(
    <IntlProvider locale="en">
      <Toasts />
      {notice}
    </IntlProvider>,
  )
const press = (name: string) => userEvent.click(screen.getByRole('button', { name }))

test('each version is announced once, and a silent download not at all', async () => {
  open(<AppUpdateToasts />)
  const tell = (event: UpdaterEvent['event'], data: object) =>
    act(() => tellPage(undefined, { event, data }))
  for (const version of ['1.4.0', '1.4.0', '1.4.1']) {
    tell('update-available', { version, autoDownload: true })
  }
  tell('update-downloaded', { version: '1.4.1', silent: true })
  await screen.findByText('Update 1.4.1 available')
  expect(screen.getAllByText(/Update .* available/)).toHaveLength(2)
  expect(screen.queryByText(/update ready/)).toBeNull()
})

test('the notice of a downloaded update stays until it is answered, even after a failed install', async () => {
  open(<AppUpdateToasts />)
  act(() => tellPage(undefined, { event: 'update-downloaded', data: { version: '1.4.1' } }))
  const title = await screen.findByText('QEM update ready · 1.4.1')
  await userEvent.click(title)
  let answer = (_result: object) => {}
  installUpdate.mockReturnValue(
    new Promise((resolve) => {
      answer = resolve
    }),
  )
  await press('Restart & Install')
  await press('Restart & Install')
  expect(installUpdate).toHaveBeenCalledOnce()
  answer({ success: false, error: 'The disk is full' })
  await screen.findByText('The disk is full')
  snoozeUpdate.mockResolvedValue()
  await press('Later · 30 min')
  expect(snoozeUpdate).toHaveBeenCalledExactlyOnceWith()
  const shown = title.closest('.Toastify__toast')
  await waitFor(() => expect(shown?.getAttribute('data-in')).toBe('false'))
})

const fail = () => {
  throw new Error('Out of order')
}

test.each([
  ['has not chosen yet', true, { QEM_PROVIDER: 'ollama' }],
  ['has no provider yet', false, {}],
  ['has declined', false, { QEM_PROVIDER: 'ollama', QEM_TELEMETRY_ENABLED: false }],
  ['may have chosen', false, { QEM_PROVIDER: 'ollama', QEM_TELEMETRY_ENABLED: fail }],
])('a user who %s is asked about usage data: %s', async (_case, isAsked, stored: object) => {
  vi.spyOn(console, 'error').mockReturnValue()
  const values = new Map<string, unknown>(Object.entries(stored))
  read.mockImplementation(async (key: string) => {
    const value = values.get(key) ?? null
    return typeof value === 'function' ? value() : value
  })
  open(<TelemetryConsentPrompt />)
  await act(async () => {})
  expect(screen.queryAllByRole('dialog')).toHaveLength(isAsked ? 1 : 0)
  if (!isAsked) return
  // The dialog has come up while the user was typing.
  await userEvent.keyboard('a letter{Enter}')
  expect(upsert).not.toHaveBeenCalled()
  await press('No thanks')
  expect(upsert).toHaveBeenCalledExactlyOnceWith('QEM_TELEMETRY_ENABLED', false)
  expect(screen.queryByRole('dialog')).toBeNull()
})

test('an announcement no longer shows once it was closed', async () => {
  const announcements = ['old', 'new'].map((id) => ({ id, title: id, text: `The ${id} text` }))
  const MarkdownContent = ({ content }: { content: string }) => content
  const modal = <AnnouncementModal {...{ announcements, MarkdownContent }} />
  open(modal)
  await screen.findByText('The new text')
  await press('Got it!')
  await waitFor(() => expect(seenAnnouncementIds).toEqual(['old', 'new']))
  cleanup()
  open(modal)
  await act(async () => {})
  expect(screen.queryByRole('dialog')).toBeNull()
})
