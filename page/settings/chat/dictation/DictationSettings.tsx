/*
 * Shows the menu of dictation providers and, below it, whatever the chosen one needs: the local
 * models, a note about settings kept elsewhere, or an API key form. The provider and the
 * microphone are stored as text in the configuration, with an empty string for disabled and for
 * the system default. The list of providers is read on mounting, each time the menu opens and
 * after an API key has changed. Separately, a check on mounting clears a local provider that the
 * backend cannot run.
 */
import { useEffect } from 'react'
import { useIntl } from 'react-intl'
import type { DictationProviderInfo } from '../../../../protocol/records/dictation'
import { useConfig } from '../../../core/config/ConfigProvider'
import { getDictationProviders } from '../../../core/dictation'
import { useLoaded } from '../../../core/hooks/useLoaded'
import { getServerCapabilities } from '../../../core/session/serverCapabilities'
import { ErrorText } from '../../../ui/ErrorText'
import { ChoiceMenu } from '../../ChoiceMenu'
import { SettingRow } from '../../SettingRow'
import { useChoice } from '../../useChoice'
import { ApiKeyPanel } from './ApiKeyPanel'
import { LocalModelManager } from './LocalModelManager'
import { MicrophoneSelector } from './MicrophoneSelector'
import { dictationSettingsMessages as messages, microphoneSelectorMessages } from './messages'
import { capitalize } from './modelLabels'

const providerKey = 'voice_dictation_provider'
const microphoneKey = 'voice_dictation_preferred_mic'

/**
 * Configuration values are untyped. Anything but a string, including a missing value, counts as
 * empty, which selects the disabled entry.
 */
const textOf = (value: unknown) => (typeof value === 'string' ? value : '')

const labelOf = (provider: string) =>
  provider === 'model' ? 'Model (Native Audio)' : capitalize(provider)

/** Chooses the service that turns speech into text, and configures it. */
export function DictationSettings() {
  const { formatMessage } = useIntl()
  const { config, upsert } = useConfig()
  const { value: providers, error, load: readProviders } = useLoaded(getDictationProviders)
  // "void" drops the promise, as an effect may return nothing but a cleanup function.
  useEffect(() => void readProviders(), [readProviders])
  useForgetLostProvider()

  const title = formatMessage(messages.voiceDictationProvider)
  const [provider, choose] = useChoice(title, textOf(config[providerKey]), (name) =>
    upsert(providerKey, name),
  )
  // Undefined while the providers load, when dictation is disabled or when the stored name is
  // unknown; then neither a panel nor the microphone is shown.
  const info = providers?.[provider]
  const disabled = { value: '', label: formatMessage(messages.disabled) }
  const options = Object.entries(providers ?? {}).map(([name, { configured }]) => ({
    value: name,
    label: labelOf(name),
    note: !configured && (
      <span className="text-text-quiet">{formatMessage(messages.notConfigured)}</span>
    ),
  }))
  // The local provider is tested first, as it has its own panel whatever its other fields say. A
  // provider with neither shared configuration nor a configKey gets no panel. The key on the API
  // key panel remounts it when the provider changes, so text typed for one service can't be saved
  // for another. The menu's fallback label covers a stored provider that isn't among the options,
  // as before the list has loaded.
  return (
    <>
      <SettingRow title={title} description={formatMessage(messages.chooseVoiceConversion)}>
        <ChoiceMenu
          name={title}
          options={[disabled, ...options]}
          value={provider}
          fallback={labelOf(provider)}
          onChoose={choose}
          onOpen={readProviders}
        />
      </SettingRow>
      {error !== undefined && <ErrorText>{error}</ErrorText>}
      {info && (
        <>
          {provider === 'local' ? (
            <LocalModelManager />
          ) : info.usesProviderConfig ? (
            <ProviderConfigNote info={info} />
          ) : (
            info.configKey && (
              <ApiKeyPanel
                key={provider}
                configKey={info.configKey}
                configured={info.configured}
                onChange={readProviders}
              />
            )
          )}
          <PreferredMicrophone />
        </>
      )}
    </>
  )
}

/**
 * Resets a stored local provider if the backend can't run models. Trusts only the backend's own
 * answer, not the default while it loads.
 */
function useForgetLostProvider() {
  const { read, upsert } = useConfig()
  useEffect(() => {
    async function forget() {
      const { localInference } = await getServerCapabilities()
      // The configuration is read only if the backend can't run models, and afresh rather than
      // from the last render. Any other stored provider is kept.
      if (!localInference && (await read(providerKey)) === 'local') await upsert(providerKey, '')
    }
    // If the backend doesn't answer, the stored choice stays as it is and the failure is just
    // logged.
    forget().catch((error) => console.error('Failed to check the dictation provider:', error))
  }, [read, upsert])
}

/**
 * Points to the place where the provider's own settings are kept, since nothing can be edited
 * here.
 */
function ProviderConfigNote({ info }: { info: DictationProviderInfo }) {
  const { formatMessage } = useIntl()
  const settingsPath = info.settingsPath ?? ''
  return (
    <p className="rounded-lg border border-border-primary p-3 text-sm">
      {info.configured ? (
        <span className="text-text-success">
          {formatMessage(messages.configuredIn, { settingsPath })}
        </span>
      ) : (
        formatMessage(messages.configureApiKey, {
          settingsPath,
          // Renders the bold part of the translated message. The key is there because the
          // formatted result can be a list of nodes.
          b: (text) => <b key="path">{text}</b>,
        })
      )}
    </p>
  )
}

/**
 * A component of its own, so its hooks run only while a known provider is chosen.
 */
function PreferredMicrophone() {
  const { config, upsert } = useConfig()
  const { formatMessage } = useIntl()
  const [deviceId, choose] = useChoice(
    formatMessage(microphoneSelectorMessages.microphone),
    textOf(config[microphoneKey]),
    (id) => upsert(microphoneKey, id),
  )
  return <MicrophoneSelector selectedDeviceId={deviceId} onDeviceChange={choose} />
}
