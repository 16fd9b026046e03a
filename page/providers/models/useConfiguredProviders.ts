import { useEffect, useState } from 'react'
import { getErrorMessage } from '../../core/errors'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { listProviders } from '../../core/providers/providers'

interface ConfiguredProviders {
  /** Undefined until they are loaded; empty if that failed. */
  providers?: readonly ProviderRecord[]
  /** Why loading failed. */
  error?: string
}

export function useConfiguredProviders(): ConfiguredProviders {
  const [state, setState] = useState<ConfiguredProviders>({})
  useEffect(() => {
    listProviders().then(
      (all) => setState({ providers: all.filter((each) => each.is_configured) }),
      (error) => {
        console.error('Failed to query providers:', error)
        setState({ providers: [], error: getErrorMessage(error) })
      },
    )
  }, [])
  return state
}
