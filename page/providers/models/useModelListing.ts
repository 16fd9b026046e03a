import { useEffect, useState } from 'react'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { listProviderModels, type ProviderModelListing } from './listProviderModels'

/** Loads a provider's models and caches them while mounted. Undefined while loading. */
export function useModelListing(provider?: ProviderRecord): ProviderModelListing | undefined {
  const [listings, setListings] = useState<Record<string, ProviderModelListing>>({})
  const listing = provider && listings[provider.name]
  useEffect(() => {
    if (!provider || listing) return
    let isWanted = true
    void listProviderModels([provider]).then(([loaded]) => {
      if (isWanted && loaded) setListings((all) => ({ ...all, [provider.name]: loaded }))
    })
    return () => {
      isWanted = false
    }
  }, [provider, listing])
  return listing
}
