import type { ConfigMap } from '../../../core/config/configValues'
import { providerConfigKeyPrefixes } from '../../../providers/setup/configKeys'

const prefixesOf = (provider: string) => providerConfigKeyPrefixes[provider] ?? []
const allPrefixes = Object.keys(providerConfigKeyPrefixes).flatMap(prefixesOf)

/**
 * Whether users may edit the value: only plain values that are no secrets and don't belong to a
 * provider other than the current one.
 */
export function isEditableEntry(key: string, { [key]: value, QEM_PROVIDER }: ConfigMap): boolean {
  if (key === 'extensions' || /_KEY|_TOKEN/.test(key)) return false
  if (typeof value === 'object' && value !== null) return false
  const hasPrefix = (prefix: string) => key.startsWith(prefix)
  return !allPrefixes.some(hasPrefix) || prefixesOf(String(QEM_PROVIDER)).some(hasPrefix)
}

export const textOfValue = (value: unknown): string => String(value ?? '')

/** Parses typed text as the type of the stored value if possible, else keeps it as a string. */
export function valueOfText(text: string, stored: unknown): unknown {
  const trimmed = text.trim()
  if (typeof stored === 'boolean' && /^(true|false)$/i.test(trimmed))
    return trimmed.toLowerCase() === 'true'
  if (typeof stored === 'number' && trimmed && Number.isFinite(Number(trimmed)))
    return Number(trimmed)
  return text
}
