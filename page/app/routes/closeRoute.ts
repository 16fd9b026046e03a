import { useLocation, useNavigate } from 'react-router'
import { isFirstEntry } from './routeState'

function historyIndex(): number {
  const index: unknown = window.history.state?.idx
  return typeof index === 'number' ? index : -1
}

/**
 * For the close control of a screen that fills a route. It leads back to where the user came from,
 * unless the window has opened with this screen.
 */
export function useCloseHandler(fallback = '/'): () => void {
  const navigate = useNavigate()
  const location = useLocation()
  return () => {
    if (isFirstEntry(location) || historyIndex() <= 0) navigate(fallback, { replace: true })
    else navigate(-1)
  }
}
