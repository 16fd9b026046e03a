import { findViewPath } from '../../bridge/views'
import type { CreateWindowOptions } from './createMainWindow'

/** Address for a new chat window: the entry page with the route that the options require. */
export function startUrl(entry: string, options: CreateWindowOptions): string {
  const { viewType = '', resumeSessionId, recipeDeeplink, recipeId, initialMessage } = options
  const startsChat = resumeSessionId || recipeDeeplink || recipeId || initialMessage
  const view = findViewPath(viewType)
  const route = view === '/' && startsChat ? '/pair' : view
  return `${entry}#${route}?${new URLSearchParams(resumeSessionId ? { resumeSessionId } : {})}`
}
