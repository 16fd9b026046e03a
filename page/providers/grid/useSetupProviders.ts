/*
 * Loads the providers once on mount and hands the same load function out for refreshing. Only the
 * first load drives isLoading and shows a toast on failure; a refresh that fails rejects to its
 * caller.
 */
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { listSetupOrConfiguredProviders } from '../../core/providers/providers'
import { useFailureToast } from './useFailureToast'

/** The providers to set up, and those that are. A newer list is never replaced by an older one. */
export function useSetupProviders() {
  const [providers, setProviders] = useState<readonly ProviderRecord[]>([])
  const [isLoading, setIsLoading] = useState(true)
  const newest = useRef(0)
  const showFailure = useEffectEvent(useFailureToast())

  const load = useCallback(async () => {
    // Loads may overlap. If load 1 answers after load 2 has begun, 1 is no longer the newest
    // number and its list is dropped.
    const current = ++newest.current
    const loaded = await listSetupOrConfiguredProviders()
    if (current === newest.current) setProviders(loaded)
  }, [])

  useEffect(() => {
    load()
      .catch((error) => {
        console.error('Failed to load providers:', error)
        showFailure(error)
      })
      .finally(() => setIsLoading(false))
  }, [load])

  return { providers, isLoading, refreshProviders: load }
}
