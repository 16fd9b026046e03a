/*
 * Tests the voice settings on a stubbed host whose settings record the assertions read back.
 */
import { cleanup, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test, vi } from 'vitest'
import { defaultSettings, type KestroVoice } from '../../../../bridge/settings'
import { stubHost } from '../../../providers/testProviders'
import { KestroVoiceSettings } from './KestroVoiceSettings'

let settings: Record<string, unknown>
const tryRecognition = vi.fn()
/**
 * Looks the record up on each call, because a store or a test may replace it.
 */
const voice = () => settings.kestroVoice as KestroVoice

afterEach(cleanup)

function show(stored: Partial<KestroVoice> = {}, loggedIn = false) {
  settings = stubHost({}, { kestroVoice: stored })
  // The account status is asked for once rendered, so these must be set first. The event stubs do
  // nothing, which keeps the sign-in state fixed.
  Object.assign(hostBridge, {
    aqoGetStatus: async () => ({ loggedIn }),
    onAqoSessionEvent: () => {},
    offAqoSessionEvent: () => {},
  })
  render(
    <IntlProvider locale="en">
      <KestroVoiceSettings tryRecognition={tryRecognition} />
    </IntlProvider>,
  )
}

// An address of blanks counts as none, and an own address wins even when signed in.
test.each([
  [{}, false, /^Not enabled yet/],
  [{ asrUrl: '  ' }, true, /^Built-in voice service/],
  [{ ttsBaseUrl: 'https://x' }, true, /^Custom endpoint/],
])('with %j, signed in: %s, it says %s', async (stored, isSignedIn, text) => {
  show(stored, isSignedIn)
  await screen.findByText(text)
})

test('a change keeps what was changed elsewhere in the record', async () => {
  show({ ttsSpeed: 1 })
  await userEvent.click(screen.getByRole('button', { name: 'Advanced settings' }))
  await userEvent.type(screen.getByLabelText('ASR endpoint'), 'https://own')
  // Meanwhile the host has stored an id for this installation.
  settings.kestroVoice = { ttsSpeed: 1, ttsClientId: 'desk' }
  // Returns the stored address as its error. Finding that text on screen shows that clicking the
  // button had committed the field before the test ran.
  tryRecognition.mockImplementation(async () => ({ success: false, error: voice().asrUrl }))
  await userEvent.click(screen.getByRole('button', { name: 'Test ASR' }))
  await screen.findByText('https://own')

  await userEvent.click(screen.getByRole('switch', { name: 'Read replies aloud' }))
  await userEvent.clear(screen.getByLabelText('Speed'))
  await userEvent.tab()
  // The cleared speed is stored as 0, since Number('') is 0.
  const expected = { asrUrl: 'https://own', ttsClientId: 'desk', ttsAutoSpeak: true, ttsSpeed: 0 }
  await waitFor(() => expect(voice()).toEqual({ ...defaultSettings.kestroVoice, ...expected }))

  // The token is still uncommitted when the reset is clicked, so both writes must survive each
  // other.
  await userEvent.type(screen.getByLabelText('ASR token (optional)'), 'sesame')
  await userEvent.click(screen.getByRole('button', { name: 'Restore automatic' }))
  await waitFor(() =>
    expect(voice()).toMatchObject({ ...expected, asrUrl: '', asrToken: 'sesame' }),
  )
})
