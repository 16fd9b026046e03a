import { useEffect, useState } from 'react'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { getProviderMetadata } from '../../core/providers/providers'

/** Undefined while loading, and for a provider that the backend doesn't know. */
export function useProviderMetadata(providerId?: string): ProviderRecord['metadata'] | undefined {
  const [metadata, setMetadata] = useState<ProviderRecord['metadata']>()
  useEffect(() => {
    if (!providerId) return
    let isWanted = true
    getProviderMetadata(providerId).then(
      (found) => isWanted && setMetadata(found),
      (error) => console.error('Failed to get provider default model:', error),
    )
    return () => {
      isWanted = false
    }
  }, [providerId])
  return metadata?.name === providerId ? metadata : undefined
}
