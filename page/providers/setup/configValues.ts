import type { ProviderConfigField } from '../../../protocol/records/providers'
import type { ProviderConfigKey } from '../../core/providers/providerRecord'

/** What a set-up form knows about one configuration key. */
export interface ConfigValueEntry {
  /** What the user has entered, or the key's default. */
  value?: string
  /** What the backend has stored; of a secret only how it looks with most of it hidden. */
  serverValue?: string | { maskedValue: string }
}

/** By the name of the key. */
export type ConfigValues = Readonly<Record<string, ConfigValueEntry>>

/** Messages under fields, by the name of the key. */
export type ValidationErrors = Readonly<Record<string, string>>

const storedText = ({ serverValue }: ConfigValueEntry) =>
  typeof serverValue === 'string' ? serverValue : undefined

/** Fills a form with what is stored, else with defaults. Without `fields` nothing is known. */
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

/** The keys that everybody has to fill in, and those that may stay as they are. */
export function groupConfigKeys(keys: readonly ProviderConfigKey[]) {
  const isPrimary = (key: ProviderConfigKey) =>
    key.primary || (key.required && key.default === null)
  const primary = keys.filter(isPrimary)
  if (primary.length === 0) return { primary: keys, optional: [] }
  return { primary, optional: keys.filter((key) => !isPrimary(key)) }
}

export const isBooleanKey = (key: ProviderConfigKey) =>
  key.default !== null && /^(true|false)$/i.test(key.default)

/** What the key's field shows. A stored secret never gets there. */
export const textOfKey = ({ secret }: ProviderConfigKey, entry: ConfigValueEntry = {}): string =>
  entry.value ?? (secret ? undefined : storedText(entry)) ?? ''

/** Whether the user wants a stored value gone. A secret's field is empty while it is left alone. */
const isEmptied = ({ secret }: ProviderConfigKey, entry: ConfigValueEntry = {}) =>
  !secret && entry.value === '' && Boolean(storedText(entry))

/** What is to be saved for a key; empty for what has no value and for a secret left alone. */
const textToSave = (key: ProviderConfigKey, entry: ConfigValueEntry = {}): string =>
  (isEmptied(key, entry) ? key.default : (entry.value ?? storedText(entry))) ?? ''

export const valuesToSave = (keys: readonly ProviderConfigKey[], values: ConfigValues) =>
  Object.fromEntries(
    keys
      .map((key) => [key.name, textToSave(key, values[key.name])] as const)
      .filter(([, text]) => text),
  )

/** The names of the required keys that have neither a new value nor a stored one. */
export const findMissingKeys = (keys: readonly ProviderConfigKey[], values: ConfigValues) =>
  keys
    .filter((key) => {
      const entry = values[key.name]
      const hasSecret = typeof entry?.serverValue === 'object'
      return key.required && !hasSecret && !textToSave(key, entry)
    })
    .map(({ name }) => name)

/** The names of the keys whose stored value is to go without another one in its place. */
export const findRemovedKeys = (keys: readonly ProviderConfigKey[], values: ConfigValues) =>
  keys.filter((key) => !key.default && isEmptied(key, values[key.name])).map(({ name }) => name)
