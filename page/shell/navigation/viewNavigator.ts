import { useMemo } from 'react'
import { type NavigateFunction, useNavigate } from 'react-router'
import { findViewPath, type ViewName } from '../../../bridge/views'
import type { ChatSubmission } from '../../core/chat/chatSubmission'
import type { ExtensionsViewState } from '../../core/extensions/installExtension'
import { chatPath, teamChatPath } from './chatPaths'

export type { ViewName }

/** State that one screen passes to the next, stored with the route. */
export interface ViewOptions extends Partial<ExtensionsViewState> {
  resumeSessionId?: string
  disableAnimation?: boolean
  initialMessage?: ChatSubmission
  noAutoSubmit?: boolean
  startLiveVoice?: boolean
  section?: string
  /** Link to a recipe that the user wants to schedule. */
  pendingScheduleDeepLink?: string
  parentView?: ViewName
  parentViewOptions?: ViewOptions
}

export type SetView = (view: ViewName, options?: ViewOptions) => void

function findPath(view: ViewName, sessionId?: string) {
  if (sessionId && view === 'pair') return chatPath(sessionId)
  if (sessionId && view === 'colab') return teamChatPath(sessionId)
  return findViewPath(view)
}

export const createViewNavigator =
  (navigate: NavigateFunction): SetView =>
  (view, options) => {
    navigate(findPath(view, options?.resumeSessionId), { state: options })
  }

/** Returns a function that opens a screen by its name. */
export function useNavigation(): SetView {
  const navigate = useNavigate()
  return useMemo(() => createViewNavigator(navigate), [navigate])
}
