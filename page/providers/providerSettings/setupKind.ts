import type { ProviderRecord } from '../../core/providers/providerRecord'

/**
 * How a provider is configured: by a sign-in, by API keys, through its ACP adapter, or outside Qem.
 */
type SetupKind = 'signIn' | 'keys' | 'adapter' | 'external'

export function findSetupKind({ uses_acp, metadata }: ProviderRecord): SetupKind {
  const { config_keys: keys, setup_steps: steps } = metadata
  if (keys.some((key) => key.oauth_flow)) return 'signIn'
  if (keys.length > 0 || steps.length === 0) return 'keys'
  return uses_acp ? 'adapter' : 'external'
}
