import { saveProviderConfig } from '../../core/providers/providerConfig'
import type { ProviderRecord } from '../../core/providers/providerRecord'

/** Saves what there is for the provider's own keys. Saving nothing also sets a provider up. */
export async function saveProviderConfigValues(
  { name, metadata }: ProviderRecord,
  values: Readonly<Record<string, string>>,
): Promise<void> {
  const fields = metadata.config_keys.flatMap(({ name: key }) => {
    const value = values[key]
    return value ? [{ key, value }] : []
  })
  await saveProviderConfig(name, fields)
}
