import { useMemo } from 'react'
import { type NavigateFunction, useNavigate } from 'react-router'
import type { ChatSubmission } from '../../core/chat/chatSubmission'
import type { ExtensionsViewState } from '../../core/extensions/installExtension'
import { chatPath, teamChatPath } from './paths'

const viewPaths = {
  chat: '/',
  pair: '/pair',
  settings: '/settings',
  sessions: '/sessions',
  colab: '/colab',
  schedules: '/schedules',
  recipes: '/recipes',
  skills: '/skills',
  permission: '/permission',
  ConfigureProviders: '/configure-providers',
  extensions: '/extensions',
}

export type ViewName = keyof typeof viewPaths

/** What a screen hands to the one it opens. It travels as the route's state. */
export interface ViewOptions extends Partial<ExtensionsViewState> {
  resumeSessionId?: string
  disableAnimation?: boolean
  initialMessage?: ChatSubmission
  noAutoSubmit?: boolean
  startLiveVoice?: boolean
  section?: string
  parentView?: ViewName
  parentViewOptions?: ViewOptions
}

export type SetView = (view: ViewName, options?: ViewOptions) => void

/** A name that is no view, such as one from an extension, leads home. */
function findPath(view: ViewName, sessionId?: string) {
  if (sessionId && view === 'pair') return chatPath(sessionId)
  if (sessionId && view === 'colab') return teamChatPath(sessionId)
  return Object.hasOwn(viewPaths, view) ? viewPaths[view] : '/'
}

export const createViewNavigator =
  (navigate: NavigateFunction): SetView =>
  (view, options) => {
    navigate(findPath(view, options?.resumeSessionId), { state: options })
  }

/** How screens open one another: by name. */
export function useNavigation(): SetView {
  const navigate = useNavigate()
  return useMemo(() => createViewNavigator(navigate), [navigate])
}
