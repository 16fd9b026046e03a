import { useEffect, useEffectEvent } from 'react'
import { useIntl } from 'react-intl'
import { useLocation, useNavigate, useSearchParams } from 'react-router'
import { currentChat } from '../../core/chat/currentChat'
import { useConfig } from '../../core/config/ConfigProvider'
import {
  getUserFacingErrorText,
  isRecipeDeclinedError,
  isRecipeParamsCancelledError,
} from '../../core/errors'
import { showChat } from '../../core/session/startChat'
import { toastsMessages } from '../../ui/toasts/messages'
import { showErrorToast } from '../../ui/toasts/showToast'
import { isFirstEntry, readRouteState } from '../routes/routeState'
import { SuspenseLoader } from '../SuspenseLoader'
import { startPairSession } from './startPairSession'

/**
 * Wait before going home: the host sends a new window its first message soon after the page loads.
 */
const patienceMs = 1000

/** Opens the chat that the route asks for. The layout renders it. */
export function PairRouteWrapper() {
  const navigate = useNavigate()
  const location = useLocation()
  const { formatMessage } = useIntl()
  const { getExtensions } = useConfig()
  const [query] = useSearchParams()
  const sessionId = query.get('resumeSessionId')
  const { initialMessage, noAutoSubmit, ...state } = readRouteState(location)
  const { key } = location

  /** Returns undefined when there is nothing to start a session with. */
  const startSession = useEffectEvent(() => {
    const recipeDeeplink = appConfig.get('recipeDeeplink')
    const recipeId = appConfig.get('recipeId')
    const hasRecipe = isFirstEntry(location) && (recipeDeeplink || recipeId)
    if (!initialMessage && !hasRecipe) return undefined
    const recipe = hasRecipe ? { recipeDeeplink, recipeId } : undefined
    return startPairSession(key, { initialMessage, noAutoSubmit, recipe }, getExtensions)
  })

  /** Replaces the history entry, so that returning to it doesn't send its message again. */
  const showSession = useEffectEvent((sessionId: string) => {
    const next = new URLSearchParams(query)
    next.set('resumeSessionId', sessionId)
    navigate(`/pair?${next}`, { replace: true, state })
  })

  const reportFailure = useEffectEvent((error: unknown) => {
    if (isRecipeDeclinedError(error) || isRecipeParamsCancelledError(error)) return
    console.error('Failed to create session:', error)
    const title = formatMessage(toastsMessages.startChatErrorTitle)
    showErrorToast({ title, msg: getUserFacingErrorText(error) })
  })

  const goHome = useEffectEvent(() => navigate('/', { replace: true }))

  useEffect(() => {
    if (sessionId) return
    let isShown = true
    const starting = startSession()
    const patience = starting ? undefined : setTimeout(goHome, patienceMs)
    starting?.then(
      ({ id }) => isShown && showSession(id),
      (error) => {
        reportFailure(error)
        if (isShown) goHome()
      },
    )
    return () => {
      isShown = false
      clearTimeout(patience)
    }
  }, [sessionId, key])

  // Also announces chats that are already open: the window closes those that were shown longest ago.
  const openSession = useEffectEvent((sessionId: string) => {
    showChat(sessionId, { initialMessage, noAutoSubmit })
    if (initialMessage) showSession(sessionId)
  })
  useEffect(() => {
    if (!sessionId) return
    openSession(sessionId)
    currentChat.set({ sessionId })
  }, [sessionId, key])

  return sessionId ? null : <SuspenseLoader />
}
