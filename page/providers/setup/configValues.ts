import type { ProviderConfigField } from '../../../protocol/records/providers'
import type { ProviderConfigKey } from '../../core/providers/providerRecord'

/** The value of one configuration key in a form. */
export interface ConfigValueEntry {
  /** The text in the field: the user's input or the key's default. */
  value?: string
  /** The value stored by the backend; a secret comes only in a masked form. */
  serverValue?: string | { maskedValue: string }
}

/** Values by key name. */
export type ConfigValues = Readonly<Record<string, ConfigValueEntry>>

/** Error messages by key name. */
export type ValidationErrors = Readonly<Record<string, string>>

const storedText = ({ serverValue }: ConfigValueEntry) =>
  typeof serverValue === 'string' ? serverValue : undefined

/**
 * Initial values of a form: the stored ones, else defaults. `fields` is undefined when the stored
 * ones couldn't be read.
 */
export function toConfigValues(
  keys: readonly ProviderConfigKey[],
  fields: readonly ProviderConfigField[] | undefined,
): ConfigValues {
  const values: Record<string, ConfigValueEntry> = {}
  for (const { name, secret, default: initial } of keys) {
    const stored = fields?.find(({ key }) => key === name)
    if (stored?.isSet && typeof stored.value === 'string') {
      values[name] = { serverValue: secret ? { maskedValue: stored.value } : stored.value }
    } else if (fields && initial !== null) {
      values[name] = { value: initial }
    }
  }
  return values
}

/** The text in a key's field. Stored secrets are never shown. */
export const textOfKey = ({ secret }: ProviderConfigKey, entry: ConfigValueEntry = {}): string =>
  entry.value ?? (secret ? undefined : storedText(entry)) ?? ''

/** The text in the field without the blanks that come along when a key is copied from a page. */
const typedText = ({ value }: ConfigValueEntry) => value?.trim()

/**
 * Whether the user has emptied a field to delete its stored value. Secrets are excluded, as their
 * fields start empty.
 */
const isEmptied = ({ secret }: ProviderConfigKey, entry: ConfigValueEntry = {}) =>
  !secret && typedText(entry) === '' && Boolean(storedText(entry))

/** The text to save; empty for a key without a value and for an unchanged secret. */
const textToSave = (key: ProviderConfigKey, entry: ConfigValueEntry = {}): string =>
  (isEmptied(key, entry) ? key.default : (typedText(entry) ?? storedText(entry))) ?? ''

export const valuesToSave = (keys: readonly ProviderConfigKey[], values: ConfigValues) =>
  Object.fromEntries(
    keys
      .map((key) => [key.name, textToSave(key, values[key.name])] as const)
      .filter(([, text]) => text),
  )

/** Names of required keys that have neither a new nor a stored value. */
export const findMissingKeys = (keys: readonly ProviderConfigKey[], values: ConfigValues) =>
  keys
    .filter((key) => {
      const entry = values[key.name]
      const hasSecret = typeof entry?.serverValue === 'object'
      // There are no entries if the stored values couldn't be read. The default applies then, too.
      const text = entry ? textToSave(key, entry) : key.default
      return key.required && !hasSecret && !text
    })
    .map(({ name }) => name)

/** Names of keys to delete: the user has emptied their fields, and they have no default. */
export const findRemovedKeys = (keys: readonly ProviderConfigKey[], values: ConfigValues) =>
  keys.filter((key) => !key.default && isEmptied(key, values[key.name])).map(({ name }) => name)
