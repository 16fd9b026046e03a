import { useState } from 'react'
import { createNewest } from '../createNewest'
import { getErrorMessage } from '../errors'
import { useStableCallback } from './useStableCallback'

interface Loaded<Value> {
  /** Undefined until the first load has succeeded. A later load that fails leaves the old value. */
  value?: Value
  /** Why the last load failed, or what the screen has set with `setError` since. */
  error?: string
}

/** Loads a value from the backend; stale responses are dropped. */
export function useLoaded<Value>(ask: () => Promise<Value>) {
  const [state, setState] = useState<Loaded<Value>>({})
  const [startLoad] = useState(createNewest)
  const setError = useStableCallback((error?: string) => setState((now) => ({ ...now, error })))

  const load = useStableCallback(async () => {
    const isNewest = startLoad()
    try {
      const value = await ask()
      if (isNewest()) setState({ value })
    } catch (error) {
      if (isNewest()) setError(getErrorMessage(error))
    }
  })
  /** Loads again and hides the old error at once, so that the user sees that something happens. */
  const retry = useStableCallback(() => {
    setError()
    return load()
  })
  return { ...state, setError, load, retry }
}
