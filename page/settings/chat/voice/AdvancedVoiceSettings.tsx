/*
 * Lays out the settings for the user's own speech recognition and speech output: addresses,
 * credentials, voice, speed and trimming, with a test button for each service. The settings object
 * from the parent is the shared state: fields read voice from it and write through store, and the
 * checks receive the same object. Both test buttons use the result of one useVoiceChecks call, so
 * they are disabled together while either test runs.
 */
import { useIntl } from 'react-intl'
import type { VoiceTranscript } from '../../../../bridge/records/voice'
import { defaultSettings } from '../../../../bridge/settings'
import { Button } from '../../../ui/Button'
import { FieldLabel } from '../../../ui/FieldLabel'
import { ChoiceMenu } from '../../ChoiceMenu'
import { useChoice } from '../../useChoice'
import { useSave } from '../../useSave'
import { CheckButton } from './CheckButton'
import { Disclosure } from './Disclosure'
import { kestroVoiceMessages as messages } from './messages'
import { useVoiceChecks } from './useVoiceChecks'
import type { VoiceSettings } from './useVoiceSettings'
import { VoiceField } from './VoiceField'
import { VoiceMenu } from './VoiceMenu'
import { voiceLimits } from './voiceLimits'

/**
 * Shown in the menu for as long as no path is stored.
 */
const { ttsApiPath: defaultPath } = defaultSettings.kestroVoice

interface Props {
  settings: VoiceSettings
  tryRecognition: () => Promise<VoiceTranscript>
}

/** Addresses of the user's own voice services, and the way replies are read aloud. */
export function AdvancedVoiceSettings({ settings, tryRecognition }: Props) {
  const { formatMessage } = useIntl()
  const save = useSave()
  const { voice, store } = settings
  // The keys are the names that the test buttons pass to run. Recognition is tested by the
  // parent's function, speech by a call to the host.
  const checks = useVoiceChecks(settings, {
    asr: tryRecognition,
    // A short greeting is enough to test the service.
    tts: () => hostBridge.kestroVoice.synthesize({ text: '你好' }),
  })
  const modeName = formatMessage(messages.ttsMode)
  // With || an empty stored path also shows the default. This only affects what the menu displays;
  // nothing is stored until the user chooses.
  const [path, choosePath] = useChoice(modeName, voice.ttsApiPath || defaultPath, (ttsApiPath) =>
    store({ ttsApiPath }),
  )
  // Serves as the button's text and as the name of the save. The reset concerns addresses: the
  // test expects it to empty the ASR address and to keep the ASR token.
  const resetName = formatMessage(messages.resetAuto)
  // Shared by the two service addresses. The token field doesn't use it, so it has no placeholder.
  const fields = { settings, placeholder: formatMessage(messages.autoPlaceholder) }
  // Builds a field of the gateway login, with the label doubling as the placeholder. Only the
  // password gets a type; undefined leaves the others as ordinary text inputs. No id is passed, so
  // VoiceField makes its own.
  const login = (setting: 'asrAuthUrl' | 'asrAuthUsername' | 'asrAuthPassword', label: string) => (
    <VoiceField
      settings={settings}
      setting={setting}
      label={label}
      placeholder={label}
      type={setting === 'asrAuthPassword' ? 'password' : undefined}
    />
  )
  return (
    <>
      <div className="flex items-center justify-between gap-4">
        <h4 className="text-sm">{formatMessage(messages.customEndpoint)}</h4>
        <Button
          variant="outline"
          size="sm"
          onClick={() => save(resetName, settings.resetAddresses)}
        >
          {resetName}
        </Button>
      </div>
      <VoiceField
        {...fields}
        id="kestro-asr-url"
        setting="asrUrl"
        label={formatMessage(messages.asrUrl)}
      />
      <CheckButton check="asr" checks={checks} />
      <VoiceField
        settings={settings}
        id="kestro-asr-token"
        setting="asrToken"
        type="password"
        label={formatMessage(messages.asrToken)}
      />
      <Disclosure title={formatMessage(messages.gatewayTitle)}>
        {login('asrAuthUrl', formatMessage(messages.gatewayUrl))}
        {login('asrAuthUsername', formatMessage(messages.gatewayUser))}
        {login('asrAuthPassword', formatMessage(messages.gatewayPassword))}
      </Disclosure>
      <VoiceField
        {...fields}
        id="kestro-tts-url"
        setting="ttsBaseUrl"
        label={formatMessage(messages.ttsBaseUrl)}
      />
      <div className="flex flex-col gap-1.5">
        <FieldLabel htmlFor="kestro-tts-mode">{modeName}</FieldLabel>
        <ChoiceMenu
          id="kestro-tts-mode"
          name={modeName}
          options={[
            { value: '/v1/tts', label: formatMessage(messages.ttsModePyra) },
            { value: '/api/ai/tts', label: formatMessage(messages.ttsModeGateway) },
          ]}
          value={path}
          onChoose={choosePath}
        />
      </div>
      <VoiceMenu {...settings} />
      <CheckButton check="tts" checks={checks} />
      <div className="flex gap-4">
        <VoiceField
          settings={settings}
          id="kestro-tts-speed"
          setting="ttsSpeed"
          label={formatMessage(messages.ttsSpeed)}
          type="number"
          {...voiceLimits.ttsSpeed}
        />
        <VoiceField
          settings={settings}
          id="kestro-tts-trim"
          setting="ttsTrimLeadingMs"
          label={formatMessage(messages.ttsTrim)}
          type="number"
          {...voiceLimits.ttsTrimLeadingMs}
        />
      </div>
    </>
  )
}
