import type { ConfigMap } from '../../../core/config/configValues'
import { providerConfigKeyPrefixes } from '../../../providers/setup/configKeys'

const prefixesOf = (provider: string) => providerConfigKeyPrefixes[provider] ?? []
const allPrefixes = Object.keys(providerConfigKeyPrefixes).flatMap(prefixesOf)

/**
 * Whether people may edit the value: a plain one, that is no secret and belongs to no provider other
 * than the one in use.
 */
export function isEditableEntry(key: string, { [key]: value, QEM_PROVIDER }: ConfigMap): boolean {
  if (key === 'extensions' || /_KEY|_TOKEN/.test(key)) return false
  if (typeof value === 'object' && value !== null) return false
  const hasPrefix = (prefix: string) => key.startsWith(prefix)
  return !allPrefixes.some(hasPrefix) || prefixesOf(String(QEM_PROVIDER)).some(hasPrefix)
}

export const textOfValue = (value: unknown): string => String(value ?? '')

/** The value that a text stands for. It keeps the type of the stored one when it reads as such. */
export function valueOfText(text: string, stored: unknown): unknown {
  const trimmed = text.trim()
  if (typeof stored === 'boolean' && /^(true|false)$/i.test(trimmed))
    return trimmed.toLowerCase() === 'true'
  if (typeof stored === 'number' && trimmed && Number.isFinite(Number(trimmed)))
    return Number(trimmed)
  return text
}
