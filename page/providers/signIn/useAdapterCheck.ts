/*
 * Runs a check or the final refresh, one at a time, and keeps the latest result for the panel.
 * Both go through run, which aborts the operation before it. The first check starts on mount and
 * again when the provider's name changes; unmounting aborts whatever is running.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { getErrorMessage } from '../../core/errors'
import {
  checkProvider,
  type ProviderCheck,
  refreshProviderConfig,
} from '../../core/providers/checkProvider'
import type { ProviderRecord } from '../../core/providers/providerRecord'

interface Callbacks {
  onConfigured: (provider: ProviderRecord) => Promise<void> | void
  /** Shows an error; undefined removes it. */
  onError: (message: string | undefined) => void
}

/** Checks whether a provider's adapter is installed and signed in. A new check aborts the last. */
export function useAdapterCheck(provider: ProviderRecord, { onConfigured, onError }: Callbacks) {
  // True from the start, so that the first render doesn't look like a finished check.
  const [isChecking, setIsChecking] = useState(true)
  const [result, setResult] = useState<ProviderCheck>({
    provider,
    connectionChecked: false,
    readinessError: null,
  })
  const running = useRef<AbortController>(undefined)

  async function run(operation: (signal: AbortSignal) => Promise<void>) {
    running.current?.abort()
    running.current = new AbortController()
    const { signal } = running.current
    setIsChecking(true)
    onError(undefined)
    try {
      await operation(signal)
    } catch (error) {
      // An aborted operation reports nothing and leaves isChecking alone, since both now belong to
      // its successor.
      if (!signal.aborted) onError(getErrorMessage(error))
    } finally {
      if (!signal.aborted) setIsChecking(false)
    }
  }

  function check(providerId = provider.name) {
    // Clears the old verdict but keeps the provider until the new result arrives.
    setResult((last) => ({ ...last, connectionChecked: false, readinessError: null }))
    return run(async (signal) => setResult(await checkProvider(providerId, signal)))
  }

  const proceed = () =>
    run(async (signal) => onConfigured(await refreshProviderConfig(provider.name, signal)))

  // Lets the effect call the current check without depending on it, so only a new name restarts
  // it.
  const firstCheck = useEffectEvent(check)
  useEffect(() => {
    void firstCheck(provider.name)
    return () => running.current?.abort()
  }, [provider.name])

  return { ...result, isChecking, check, proceed }
}
