import { useRef, useState } from 'react'
import { getErrorMessage } from './errors'
import { useStableCallback } from './useStableCallback'

interface Loaded<Value> {
  /** Undefined until it is known. The old one stays while it is loaded again, also in vain. */
  value?: Value
  /** Why the last load failed, or what was tried with it since. */
  error?: string
}

/** Something of the backend's, as it was loaded last. Of loads that overlap only the newest counts. */
export function useLoaded<Value>(ask: () => Promise<Value>) {
  const [state, setState] = useState<Loaded<Value>>({})
  const newestLoad = useRef(0)
  const setError = useStableCallback((error?: string) => setState((now) => ({ ...now, error })))

  const load = useStableCallback(async () => {
    newestLoad.current += 1
    const current = newestLoad.current
    const isOutdated = () => current !== newestLoad.current
    try {
      const value = await ask()
      if (!isOutdated()) setState({ value })
    } catch (error) {
      if (!isOutdated()) setError(getErrorMessage(error))
    }
  })
  /** For the user, who is to see at once that something happens. */
  const retry = useStableCallback(() => {
    setError()
    return load()
  })
  return { ...state, setError, load, retry }
}
