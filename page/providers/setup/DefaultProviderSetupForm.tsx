import {
  type Dispatch,
  type SetStateAction,
  useEffect,
  useEffectEvent,
  useId,
  useState,
} from 'react'
import { useIntl } from 'react-intl'
import { readProviderConfig } from '../../core/providers/providerConfig'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { ConfigKeyField } from './ConfigKeyField'
import { groupConfigKeys } from './configKeys'
import { type ConfigValues, toConfigValues, type ValidationErrors } from './configValues'
import { defaultProviderSetupFormMessages as messages } from './messages'

interface Props {
  provider: ProviderRecord
  configValues: ConfigValues
  setConfigValues: Dispatch<SetStateAction<ConfigValues>>
  validationErrors?: ValidationErrors
  /** Whether optional keys can be shown. */
  showOptions?: boolean
}

/** One field for each configuration key of a provider. The caller holds the values. */
export function DefaultProviderSetupForm({
  provider,
  configValues,
  setConfigValues,
  validationErrors = {},
  showOptions = true,
}: Props) {
  const { formatMessage } = useIntl()
  const [isLoading, setIsLoading] = useState(true)
  const [wantsOptions, setWantsOptions] = useState(false)
  const optionsId = useId()
  const keys = provider.metadata.config_keys
  const { primary, optional } = groupConfigKeys(keys)
  // Opens the optional fields if one of them has an error.
  const isOpen = wantsOptions || optional.some(({ name }) => validationErrors[name])

  const load = useEffectEvent(async () => {
    // If the stored values can't be read, the fields start empty.
    const fields = await readProviderConfig(provider.name).catch(() => undefined)
    setConfigValues((values) => ({ ...values, ...toConfigValues(keys, fields) }))
    setIsLoading(false)
  })
  // Only once, as a second load would overwrite what the user has typed.
  useEffect(() => {
    void load()
  }, [])

  if (isLoading) return <Note text={formatMessage(messages.loadingConfig)} />
  if (keys.length === 0) return <Note text={formatMessage(messages.noConfigParameters)} />

  const renderField = (key: (typeof keys)[number], index?: number) => (
    <ConfigKeyField
      key={key.name}
      providerId={provider.name}
      configKey={key}
      entry={configValues[key.name]}
      error={validationErrors[key.name]}
      // The fields load after the screen has opened, so move the focus to the first one now.
      autoFocus={index === 0}
      onChange={(value) =>
        setConfigValues((values) => ({
          ...values,
          [key.name]: { ...values[key.name], value },
        }))
      }
    />
  )
  return (
    <div className="flex flex-col gap-4">
      {primary.map(renderField)}
      {showOptions && optional.length > 0 && (
        <>
          <button
            type="button"
            aria-expanded={isOpen}
            aria-controls={optionsId}
            onClick={() => setWantsOptions(!isOpen)}
            className="cursor-pointer self-start text-sm text-text-quiet hover:text-text-primary"
          >
            {formatMessage(isOpen ? messages.hideOptions : messages.showOptions, {
              count: optional.length,
            })}{' '}
            {isOpen ? '↑' : '↓'}
          </button>
          <div id={optionsId} hidden={!isOpen} className="flex flex-col gap-4 [&[hidden]]:hidden">
            {optional.map((key) => renderField(key))}
          </div>
        </>
      )}
    </div>
  )
}

const Note = ({ text }: { text: string }) => <p className="text-sm text-text-quiet">{text}</p>
