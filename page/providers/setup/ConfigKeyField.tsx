/*
 * Renders one configuration key as a form field: a checkbox for boolean keys, otherwise a text
 * input with label, placeholder and error. The fields hold no state; the shown value is derived
 * from the key and its entry, and each edit goes up through onChange as a string. Labels and
 * placeholders come from fixed tables first and are otherwise guessed from the key's name.
 */
import { type ReactNode, useId } from 'react'
import { type IntlShape, useIntl } from 'react-intl'
import type { ProviderConfigKey } from '../../core/providers/providerRecord'
import { ErrorText } from '../../ui/ErrorText'
import { Input } from '../../ui/Input'
import {
  configKeyLabels,
  configKeyPlaceholders,
  isBooleanKey,
  wordsWithoutProvider,
} from './configKeys'
import { type ConfigValueEntry, textOfKey } from './configValues'
import { defaultProviderSetupFormMessages as messages } from './messages'

interface Props {
  providerId: string
  configKey: ProviderConfigKey
  entry?: ConfigValueEntry
  error?: string
  autoFocus?: boolean
  onChange: (value: string) => void
}

/**
 * Booleans travel as the strings 'true' and 'false', so both kinds of field share one onChange
 * type.
 */
export function ConfigKeyField(props: Props) {
  return isBooleanKey(props.configKey) ? <CheckboxField {...props} /> : <TextField {...props} />
}

function CheckboxField({ providerId, configKey, entry, onChange }: Props) {
  // An empty text falls back to the default as well, because of ||. Without a stored or typed
  // value, a default of 'True' shows a ticked box, and a null default an empty one.
  const text = textOfKey(configKey, entry) || configKey.default
  return (
    <label className="flex cursor-pointer items-center gap-2 text-sm">
      <input
        type="checkbox"
        checked={text?.toLowerCase() === 'true'}
        onChange={(event) => onChange(String(event.target.checked))}
        className="size-4 shrink-0 cursor-pointer"
      />
      {wordsWithoutProvider(configKey.name, providerId)}
    </label>
  )
}

function TextField({ providerId, configKey, entry, error, autoFocus, onChange }: Props) {
  const { formatMessage } = useIntl()
  const id = useId()
  // Links the error text to the input through aria-describedby, so screen readers read it with the
  // field.
  const errorId = useId()
  return (
    <div className="flex flex-col gap-1.5">
      <label htmlFor={id} className="text-sm">
        {findLabel(configKey.name, providerId, formatMessage)}
        {configKey.required && <span className="text-text-danger"> *</span>}
      </label>
      <Input
        id={id}
        autoFocus={autoFocus}
        type={configKey.secret ? 'password' : 'text'}
        // Keeps browsers from saving the secret or filling in another one.
        autoComplete={configKey.secret ? 'new-password' : 'off'}
        spellCheck={false}
        value={textOfKey(configKey, entry)}
        onChange={(event) => onChange(event.target.value)}
        placeholder={findPlaceholder(configKey, entry, formatMessage)}
        aria-required={configKey.required}
        aria-invalid={error !== undefined}
        aria-describedby={error && errorId}
      />
      {error && <ErrorText id={errorId}>{error}</ErrorText>}
    </div>
  )
}

/** Guesses the kind of value from the key's name, for keys without texts of their own. */
function findKind(name: string) {
  // The first match wins, so order matters: a name holding both 'api_key' and 'host' counts as a
  // key. Case is ignored.
  const key = name.toLowerCase()
  if (key.includes('api_key'))
    return { label: messages.apiKeyLabel, placeholder: messages.apiKeyPlaceholder }
  if (key.includes('api_url') || key.includes('host'))
    return { label: messages.apiHostLabel, placeholder: messages.apiHostPlaceholder }
  if (key.includes('models'))
    return { label: messages.modelsLabel, placeholder: messages.modelsPlaceholder }
  return undefined
}

type Format = IntlShape['formatMessage']

/**
 * A label of the key's own comes first, then the guessed kind. Failing both, the words of the name
 * are shown with the raw name in brackets, so that the key can still be recognised.
 */
function findLabel(name: string, providerId: string, formatMessage: Format): ReactNode {
  const kind = findKind(name)
  if (configKeyLabels[name]) return configKeyLabels[name]
  if (kind) return formatMessage(kind.label)
  return (
    <>
      {wordsWithoutProvider(name, providerId)}{' '}
      <span className="text-text-quiet text-xs">({name})</span>
    </>
  )
}

function findPlaceholder(
  { name, secret, default: initial }: ProviderConfigKey,
  entry: ConfigValueEntry | undefined,
  formatMessage: Format,
): string {
  const stored = entry?.serverValue
  // Shows that a secret is stored by its masked form, as a placeholder and not as a value that
  // could be submitted.
  if (secret && typeof stored === 'object') return stored.maskedValue
  // Just null counts as no default; an empty string is returned and leaves the placeholder blank.
  if (initial !== null) return initial
  if (configKeyPlaceholders[name]) return configKeyPlaceholders[name]
  const kind = findKind(name)
  if (kind) return formatMessage(kind.placeholder)
  // Turns 'sample_zone' into 'Sample zone'. Later letters keep their case, so 'SAMPLE_ZONE' gives
  // 'SAMPLE ZONE'.
  const words = name.replaceAll('_', ' ')
  return (words.charAt(0).toUpperCase() + words.slice(1)).trim()
}
