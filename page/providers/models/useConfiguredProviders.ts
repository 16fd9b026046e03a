import { useEffect, useState } from 'react'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { listProviders } from '../../core/providers/providers'

/** Undefined until they are known; none when they can't be. */
export function useConfiguredProviders(): readonly ProviderRecord[] | undefined {
  const [providers, setProviders] = useState<readonly ProviderRecord[]>()
  useEffect(() => {
    listProviders().then(
      (all) => setProviders(all.filter((provider) => provider.is_configured)),
      (error) => {
        console.error('Failed to query providers:', error)
        setProviders([])
      },
    )
  }, [])
  return providers
}
