import { removeConfig } from '../../core/config/configValues'
import { saveProviderConfig } from '../../core/providers/providerConfig'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { type ConfigValues, findRemovedKeys, valuesToSave } from './configValues'

/** Saves what there is for the provider's own keys. Saving nothing also sets a provider up. */
async function saveProviderConfigValues(
  { name, metadata }: ProviderRecord,
  values: Readonly<Record<string, string>>,
): Promise<void> {
  const fields = metadata.config_keys.flatMap(({ name: key }) => {
    const value = values[key]
    return value ? [{ key, value }] : []
  })
  await saveProviderConfig(name, fields)
}

/** Saves what a form holds. The backend takes no empty values, so what was emptied is removed. */
export async function saveProviderForm(provider: ProviderRecord, values: ConfigValues) {
  const keys = provider.metadata.config_keys
  for (const key of findRemovedKeys(keys, values)) await removeConfig(key, false)
  await saveProviderConfigValues(provider, valuesToSave(keys, values))
}
