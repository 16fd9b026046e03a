import type { ConfiguredExtension } from '../../core/extensions/extensionConfig'
import type { ExtensionFormState } from '../../core/extensions/extensionForm'
import type { ProviderRecord } from '../../core/providers/providerRecord'

const secretsOfProvider = ({ is_configured, metadata }: ProviderRecord) => ({
  owner: metadata.display_name,
  secrets: is_configured
    ? metadata.config_keys.filter(({ secret }) => secret).map(({ name }) => name)
    : [],
})

const secretsOfExtension = (extension: ConfiguredExtension) => ({
  owner: extension.name,
  secrets: ('env_keys' in extension && extension.env_keys) || [],
})

/**
 * Finds a provider or another extension that uses one of the edited secrets, with the names of
 * those it uses.
 */
export function findSharedSecrets(
  { envVars }: ExtensionFormState,
  providers: readonly ProviderRecord[],
  others: readonly ConfiguredExtension[],
): { extension: string; variables: string } | undefined {
  const edited = envVars.filter(({ isEdited }) => isEdited).map(({ key }) => key)
  for (const { owner, secrets } of [
    ...providers.map(secretsOfProvider),
    ...others.map(secretsOfExtension),
  ]) {
    const shared = secrets.filter((name) => edited.includes(name))
    if (shared.length > 0) return { extension: owner, variables: shared.join(', ') }
  }
  return undefined
}
