import { cleanup, render, screen } from '@testing-library/react'
import { IntlProvider } from 'react-intl'
import { afterEach, expect, test } from 'vitest'
import type { LiveVoiceControls } from '../../voice/live/liveVoiceTypes'
import { VoiceButtons } from './VoiceButtons'

afterEach(cleanup)

const ignore = () => {}
const resting = { isStarting: false, isRecording: false, isSilent: false, isTranscribing: false }
const readAloud = { isShown: false, isReading: false, hasText: false, toggle: ignore }
const quiet: LiveVoiceControls = {
  availability: { status: 'ready', message: 'Start Live voice' },
  phase: 'idle',
  muted: false,
  activeInAnotherSession: false,
  start: ignore,
  stop: ignore,
  toggleMute: ignore,
}

test.each([
  ['no voice', resting, quiet, []],
  ['live voice', resting, { ...quiet, phase: 'live' as const }, ['chat-dictation-button']],
  [
    'live voice in another chat',
    resting,
    { ...quiet, activeInAnotherSession: true },
    ['chat-dictation-button'],
  ],
  ['dictation', { ...resting, isRecording: true }, quiet, ['live-voice-button']],
  [
    'a dictation that waits for the microphone',
    { ...resting, isStarting: true },
    quiet,
    ['live-voice-button', 'chat-dictation-button'],
  ],
])('what %s disables', (_what, state, liveVoice, disabled) => {
  const stop = async () => true
  const engine = {
    isShown: true,
    isUsable: true,
    start: ignore,
    stop,
    leave: stop,
    finishAndSend: async () => {},
  }
  const voice = { ...state, dictation: { ...state, ...engine }, readAloud }
  render(
    <IntlProvider locale="en">
      <VoiceButtons voice={voice} liveVoice={liveVoice} isComposerEmpty />
    </IntlProvider>,
  )
  const buttons = screen.getAllByRole('button')
  const found = buttons.filter((button) => button.getAttribute('aria-disabled') === 'true')
  expect(found.map((button) => button.dataset.testid)).toEqual(disabled)
})
