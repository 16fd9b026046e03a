import { useEffect, useState } from 'react'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { listProviders } from '../../core/providers/providers'

interface ConfiguredProviders {
  /** Undefined until they are known; none when they can't be. */
  providers?: readonly ProviderRecord[]
  hasFailed: boolean
}

export function useConfiguredProviders(): ConfiguredProviders {
  const [state, setState] = useState<ConfiguredProviders>({ hasFailed: false })
  useEffect(() => {
    listProviders().then(
      (all) => setState({ providers: all.filter((each) => each.is_configured), hasFailed: false }),
      (error) => {
        console.error('Failed to query providers:', error)
        setState({ providers: [], hasFailed: true })
      },
    )
  }, [])
  return state
}
