import { useLocation, useNavigate } from 'react-router'
import { isFirstEntry } from './routeState'

function historyIndex(): number {
  const index: unknown = window.history.state?.idx
  return typeof index === 'number' ? index : -1
}

/**
 * Returns the close handler for a full-screen route. Closing goes back in the history or, when the
 * window was opened with this route, to `fallback`.
 */
export function useCloseHandler(fallback = '/'): () => void {
  const navigate = useNavigate()
  const location = useLocation()
  return () => {
    if (isFirstEntry(location) || historyIndex() <= 0) navigate(fallback, { replace: true })
    else navigate(-1)
  }
}
