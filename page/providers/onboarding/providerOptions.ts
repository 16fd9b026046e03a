import type { ProviderRecord } from '../../core/providers/providerRecord'

export interface ProviderOption {
  value: string
  label: string
  provider: ProviderRecord
}

/** Preferred providers first, then by name. */
export function toProviderOptions(providers: readonly ProviderRecord[]): ProviderOption[] {
  const rank = ({ provider }: ProviderOption) => (provider.provider_type === 'Preferred' ? 0 : 1)
  return providers
    .map((provider) => ({
      value: provider.name,
      label: provider.metadata.display_name,
      provider,
    }))
    .sort((a, b) => rank(a) - rank(b) || a.label.localeCompare(b.label))
}

const normalize = (text: string) => text.toLowerCase().replace(/[\s_-]/g, '')

/** Ignores blanks and underscores: "open ai" and "open_ai" both match "OpenAI". */
export const matchesSearch = ({ label, value }: { label: string; value: string }, query: string) =>
  [label, value].some((text) => normalize(text).includes(normalize(query)))
