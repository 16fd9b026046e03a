/*
 * Looks for another user of secrets that are being edited. Providers and extensions are first
 * reduced to the same shape, an owner with the names of its secrets, and then searched in one
 * loop.
 */
import type { IntlShape } from 'react-intl'
import { sharedVariables } from '../../ui/messages'
import type { ProviderRecord } from '../providers/providerRecord'
import type { ConfiguredExtension } from './extensionConfig'

/**
 * A provider that isn't configured counts as using no secrets.
 */
const secretsOfProvider = ({ is_configured, metadata }: ProviderRecord) => ({
  owner: metadata.display_name,
  secrets: is_configured
    ? metadata.config_keys.filter(({ secret }) => secret).map(({ name }) => name)
    : [],
})

/**
 * Not every type of extension has `env_keys`, and where it exists it may be undefined.
 */
const secretsOfExtension = (extension: ConfiguredExtension) => ({
  owner: extension.name,
  secrets: ('env_keys' in extension && extension.env_keys) || [],
})

/**
 * Finds a provider or extension that uses some of the edited secrets, and words a warning. The
 * backend keeps all secrets together, by name.
 */
export function findSharedSecrets(
  edited: readonly string[],
  providers: readonly ProviderRecord[],
  extensions: readonly ConfiguredExtension[],
  { formatMessage }: IntlShape,
): { names: string[]; warning: string } | undefined {
  // Stops at the first match, so providers take precedence over extensions and further owners go
  // unmentioned.
  for (const { owner, secrets } of [
    ...providers.map(secretsOfProvider),
    ...extensions.map(secretsOfExtension),
  ]) {
    // With A and B edited and an owner that uses B and C, only B is named.
    const names = secrets.filter((name) => edited.includes(name))
    const uses = { extension: owner, variables: names.join(', ') }
    if (names.length > 0) return { names, warning: formatMessage(sharedVariables, uses) }
  }
  return undefined
}
