/*
 * Loads the provider list on mount and offers the same load as a refresh. Several loads can
 * overlap; each takes a marker before it asks, and just the newest may store its answer.
 */
import { useCallback, useEffect, useEffectEvent, useState } from 'react'
import { createNewest } from '../../core/createNewest'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { listSetupOrConfiguredProviders } from '../../core/providers/providers'
import { useFailureToast } from './useFailureToast'

/** The providers that are or can be configured. Stale answers are dropped. */
export function useSetupProviders() {
  const [providers, setProviders] = useState<readonly ProviderRecord[]>([])
  const [isLoading, setIsLoading] = useState(true)
  // createNewest is passed uncalled, so React runs it once and every load shares one startLoad.
  const [startLoad] = useState(createNewest)
  const showFailure = useEffectEvent(useFailureToast())

  const load = useCallback(async () => {
    // Must precede the await, so that loads are ranked by when they began, not by when they are
    // answered.
    const isNewest = startLoad()
    const loaded = await listSetupOrConfiguredProviders()
    if (isNewest()) setProviders(loaded)
  }, [startLoad])

  useEffect(() => {
    // Failures are reported here for the first load only; a caller of refreshProviders gets the
    // rejection itself.
    load()
      .catch((error) => {
        console.error('Failed to load providers:', error)
        showFailure(error)
      })
      .finally(() => setIsLoading(false))
  }, [load])

  return { providers, isLoading, refreshProviders: load }
}
