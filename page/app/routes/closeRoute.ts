import { useLocation, useNavigate } from 'react-router'
import { isFirstEntry, readRouteState } from './routeState'

/** Back to where the user came from, unless that isn't a screen of this window. */
const resolveCloseTarget = (
  isFirst: boolean,
  historyIndex: number,
  fromExternal: boolean,
): 'home' | 'back' => (fromExternal || isFirst || historyIndex <= 0 ? 'home' : 'back')

function historyIndex(): number {
  const index: unknown = window.history.state?.idx
  return typeof index === 'number' ? index : -1
}

/** For the close control of a screen that fills a route. */
export function useCloseHandler(fallback = '/'): () => void {
  const navigate = useNavigate()
  const location = useLocation()
  return () => {
    const { fromExternal = false } = readRouteState(location)
    const target = resolveCloseTarget(isFirstEntry(location), historyIndex(), fromExternal)
    if (target === 'home') navigate(fallback, { replace: true })
    else navigate(-1)
  }
}
