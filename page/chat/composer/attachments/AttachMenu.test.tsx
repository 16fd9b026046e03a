/*
 * Follows a screenshot from the host's shortcut event to the attached image or the error toast.
 * The host bridge, image scaling, toasts and the annotator are replaced, while the attachment
 * store is the real one. Two composers are mounted side by side with one of them visible, so the
 * tests can tell whether the right one reacts.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ScreenCapture } from '../../../../bridge/records/system'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { AttachMenu } from './AttachMenu'
import { changeAttachments, getAttachments, noAttachments } from './attachmentStore'

vi.mock('../../../core/chat/downscaleImage', () => ({
  downscaleImageDataUrl: async (source: string) => source,
}))
vi.mock('../../../ui/toasts/showToast')
// Becomes a button named after the picture; a click confirms at once with a changed source.
vi.mock('../annotator/ScreenshotAnnotator', () => ({
  ScreenshotAnnotator: ({ src, onConfirm }: { src: string; onConfirm: (src: string) => void }) => (
    <button type="button" onClick={() => onConfirm(`${src} with an arrow`)}>
      {src}
    </button>
  ),
}))

/**
 * Plays the host: the stubbed `on` and `off` register listeners here, so one dispatched event
 * reaches both composers.
 */
const host = new EventTarget()
const captureScreen = vi.fn<() => Promise<ScreenCapture>>()
const openScreenRecordingSettings = vi.fn()
const textBox = { getText: () => '', setText() {}, insert() {}, focus: vi.fn(), send() {} }

let view: ReturnType<typeof render>
/**
 * Rendering again with the other name switches the visible chat without unmounting either, since
 * the keys stay the same.
 */
const showChat = (shown: string) => (
  <IntlProvider locale="en">
    {['hidden', 'shown'].map((chat) => (
      <AttachMenu key={chat} chat={chat} textBox={textBox} isVisible={chat === shown} />
    ))}
  </IntlProvider>
)

beforeEach(() => {
  vi.clearAllMocks()
  changeAttachments('shown', () => noAttachments)
  vi.stubGlobal('hostBridge', {
    on: (name: string, listener: () => void) => host.addEventListener(name, listener),
    off: (name: string, listener: () => void) => host.removeEventListener(name, listener),
    captureScreen,
    openScreenRecordingSettings,
  })
  view = render(showChat('shown'))
})
afterEach(cleanup)
afterAll(() => vi.unstubAllGlobals())

/**
 * The async `act` lets the resolved capture and the state it sets settle before the test goes on.
 */
const pressShortcut = () =>
  act(async () => {
    host.dispatchEvent(new Event('screen-capture-request'))
  })

test('only the visible composer takes a screenshot, and one at a time', async () => {
  captureScreen.mockResolvedValue({ ok: true, dataUrl: 'screen' })
  await pressShortcut()
  // The first picture is still open in the annotator, so this press must not capture again.
  await pressShortcut()
  expect(captureScreen).toHaveBeenCalledOnce()
  fireEvent.click(screen.getByRole('button', { name: 'screen' }))
  expect(getAttachments('shown').images).toHaveLength(1)
  expect(getAttachments('hidden').images).toHaveLength(0)
  await pressShortcut()
  expect(captureScreen).toHaveBeenCalledTimes(2)
})

test('a screenshot that is being drawn on waits in its chat while another one is shown', async () => {
  captureScreen.mockResolvedValue({ ok: true, dataUrl: 'screen' })
  await pressShortcut()
  view.rerender(showChat('hidden'))
  // Role queries skip hidden elements, so a picture kept in a hidden `Activity` counts as absent
  // here.
  expect(screen.queryByRole('button', { name: 'screen' })).toBeNull()
  view.rerender(showChat('shown'))
  expect(screen.getByRole('button', { name: 'screen' })).toBeTruthy()
})

test.each([
  { error: 'cancelled', says: undefined, opensSettings: 0 },
  { error: 'permission', says: /^Screen Recording permission/, opensSettings: 1 },
  { error: 'portal', says: /^Screen capture on Wayland/, opensSettings: 0 },
  { error: 'failed', says: /^Could not capture the screen/, opensSettings: 0 },
] as const)(
  'what the user is told when a capture ends with "$error"',
  async ({ error, says, opensSettings }) => {
    captureScreen.mockResolvedValue({ ok: false, error })
    await pressShortcut()
    // A cancelled capture is the user's own choice and expects no toast; the other errors expect
    // exactly one.
    const toasts = says ? [[{ title: 'Screenshot', msg: expect.stringMatching(says) }]] : []
    expect(vi.mocked(showErrorToast).mock.calls).toEqual(toasts)
    expect(openScreenRecordingSettings).toHaveBeenCalledTimes(opensSettings)
  },
)
