import { type Location, useLocation, useNavigate } from 'react-router'
import { isRecord } from '../../core/isRecord'
import { useStableCallback } from '../../core/useStableCallback'

/** Which session the current route shows. */
export const useShownSessionId = () =>
  new URLSearchParams(useLocation().search).get('resumeSessionId') ?? undefined

/** The user has gone elsewhere already, though the window still draws this route. */
const isLeft = ({ key }: Location) => key !== (window.history.state?.key ?? 'default')

/** What the route that shows a session says about it; nothing while it shows another one. */
export function useChatRoute(sessionId: string) {
  const navigate = useNavigate()
  const location = useLocation()
  const query = new URLSearchParams(location.search)
  const isShown = query.get('resumeSessionId') === sessionId
  const state = isShown && isRecord(location.state) ? location.state : {}

  /** The entry stays in the history, and must not do the same again when it is reopened. */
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
