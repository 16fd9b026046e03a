import { findViewPath } from '../../bridge/views'
import type { CreateWindowOptions } from './createMainWindow'

/** The address a new chat window opens: the entry page on the route its options ask for. */
export function startUrl(entry: string, options: CreateWindowOptions): string {
  const { viewType = '', resumeSessionId, recipeDeeplink, recipeId, initialMessage } = options
  const startsChat = resumeSessionId || recipeDeeplink || recipeId || initialMessage
  const view = findViewPath(viewType)
  const route = view === '/' && startsChat ? '/pair' : view
  return `${entry}#${route}?${new URLSearchParams(resumeSessionId ? { resumeSessionId } : {})}`
}
