import { removeConfig } from '../../core/config/configValues'
import { saveProviderConfig } from '../../core/providers/providerConfig'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { type ConfigValues, findRemovedKeys, valuesToSave } from './configValues'

/** Saves the provider's own keys. Even an empty list marks the provider as configured. */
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

/** Saves a form. The backend rejects empty values, so the values of emptied fields are deleted. */
export async function saveProviderForm(provider: ProviderRecord, values: ConfigValues) {
  const keys = provider.metadata.config_keys
  for (const key of findRemovedKeys(keys, values)) await removeConfig(key, false)
  await saveProviderConfigValues(provider, valuesToSave(keys, values))
}
