import { useMemo, useState } from 'react'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import type { ConfigValues } from './configValues'
import { saveProviderForm } from './saveProviderConfigValues'

/**
 * Settings that a sign-in needs, such as the server's address. `fields` are props for
 * `DefaultProviderSetupForm`, or undefined if there are no such settings.
 */
export function useSignInFields(provider: ProviderRecord) {
  const [configValues, setConfigValues] = useState<ConfigValues>({})
  const withFormKeys = useMemo(() => {
    const config_keys = provider.metadata.config_keys.filter((key) => !key.oauth_flow)
    return { ...provider, metadata: { ...provider.metadata, config_keys } }
  }, [provider])
  const keys = withFormKeys.metadata.config_keys

  async function saveFields() {
    const hasValues = Object.values(configValues).some((entry) => entry.value || entry.serverValue)
    if (hasValues) await saveProviderForm(withFormKeys, configValues)
  }

  return {
    fields: keys.length > 0 ? { provider: withFormKeys, configValues, setConfigValues } : undefined,
    saveFields,
  }
}
