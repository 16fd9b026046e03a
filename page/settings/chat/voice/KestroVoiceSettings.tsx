/*
 * Shows the voice settings: a status line, the switches, and a collapsed section with the advanced
 * fields. One useVoiceSettings result feeds them all, so a change made in one part is seen by the
 * others. Switches hand store just the property that changed.
 */
import { type MessageDescriptor, useIntl } from 'react-intl'
import type { VoiceTranscript } from '../../../../bridge/records/voice'
import type { KestroVoice } from '../../../../bridge/settings'
import { useAqoStatus } from '../../../core/aqo/useAqoStatus'
import { SettingSwitch } from '../../SettingSwitch'
import { AdvancedVoiceSettings } from './AdvancedVoiceSettings'
import { Disclosure } from './Disclosure'
import { kestroVoiceMessages as messages } from './messages'
import { useVoiceSettings } from './useVoiceSettings'

/**
 * Listed in the order of display. With as const the names stay literal types, so voice[setting] is
 * known to be a boolean.
 */
const switches = [
  ['asrEnabled', messages.asrEnabled],
  ['asrAutoSend', messages.asrAutoSend],
  ['ttsEnabled', messages.ttsEnabled],
  ['ttsAutoSpeak', messages.ttsAutoSpeak],
] as const

interface Props {
  /** Tests the voice service by sending it a moment of silence. */
  tryRecognition: () => Promise<VoiceTranscript>
}

/** Settings for dictation and speech, by the maker's voice service or the user's own. */
export function KestroVoiceSettings({ tryRecognition }: Props) {
  const { formatMessage } = useIntl()
  const settings = useVoiceSettings()
  const { voice, store } = settings
  return (
    <section className="flex flex-col gap-4">
      <div>
        <h3 className="text-sm">{formatMessage(messages.title)}</h3>
        <p className="mt-0.5 text-text-quiet text-xs">{formatMessage(messages.description)}</p>
        <Status voice={voice} />
      </div>
      {switches.map(([setting, title]) => (
        <SettingSwitch
          key={setting}
          title={formatMessage(title)}
          isOn={voice[setting]}
          onChange={(isOn) => store({ [setting]: isOn })}
        />
      ))}
      <div className="rounded-lg border border-border-primary p-3">
        <SettingSwitch
          title={formatMessage(messages.voiceCallMode)}
          description={formatMessage(messages.voiceCallModeDescription)}
          isOn={voice.voiceCallMode}
          onChange={(voiceCallMode) => store({ voiceCallMode })}
        />
      </div>
      <Disclosure title={formatMessage(messages.advanced)}>
        <AdvancedVoiceSettings settings={settings} tryRecognition={tryRecognition} />
      </Disclosure>
    </section>
  )
}

/**
 * Picks the text and its colour together. The sign-in state matters only if neither address is
 * set.
 */
function describeStatus(
  { asrUrl, ttsBaseUrl }: KestroVoice,
  isSignedIn: boolean,
): [MessageDescriptor, className: string] {
  // One address is enough to count as custom. Blanks are trimmed first, so an address of '  '
  // still gives the automatic or the signed-out status.
  if (asrUrl.trim() || ttsBaseUrl.trim()) return [messages.statusCustom, 'text-text-quiet']
  return isSignedIn
    ? [messages.statusAuto, 'text-text-success']
    : [messages.statusOff, 'text-text-danger']
}

/** Tells which voice service is used. */
function Status({ voice }: { voice: KestroVoice }) {
  const { formatMessage } = useIntl()
  const account = useAqoStatus()
  const [text, className] = describeStatus(voice, account?.loggedIn ?? false)
  // Empty until the sign-in state is known, so that signed-in users aren't told to sign in.
  return (
    <p role="status" className={`mt-1 min-h-4 text-xs ${className}`}>
      {account && formatMessage(text)}
    </p>
  )
}
