import { type Location, useLocation, useNavigate } from 'react-router'
import { useStableCallback } from '../../core/hooks/useStableCallback'
import { isRecord } from '../../core/isRecord'

/** Whether the user has already navigated on, though this route is still rendered. */
const isLeft = ({ key }: Location) => key !== (window.history.state?.key ?? 'default')

/** Returns the route's options for a session; empty if the route shows another one. */
export function useChatRoute(sessionId: string) {
  const navigate = useNavigate()
  const location = useLocation()
  const query = new URLSearchParams(location.search)
  const isShown = query.get('resumeSessionId') === sessionId
  const state = isShown && isRecord(location.state) ? location.state : {}

  /** Removes options from the history entry, so that they don't apply again on return. */
  const forget = useStableCallback((members: string[]) => {
    if (!isShown || isLeft(location)) return
    const rest = Object.entries(state).filter(([member]) => !members.includes(member))
    const to = { pathname: location.pathname, search: `${query}` }
    navigate(to, { replace: true, state: Object.fromEntries(rest) })
  })

  return {
    startLiveVoice: state.startLiveVoice === true,
    disableAnimation: state.disableAnimation === true,
    forget,
  }
}
