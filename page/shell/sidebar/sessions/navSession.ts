import { getSessionDisplayName } from '../../../core/session/sessionDisplayName'
import type { SessionListItem } from '../../../core/session/sessionList'
import type { SessionRecord } from '../../../core/session/sessionRecord'

/** A session as listed in the sidebar. A new session has no type yet. */
export type NavSession = Omit<SessionListItem, 'isRunning' | 'messageCount' | 'isEmpty'>

export const toNavSession = (session: SessionRecord): NavSession => ({
  id: session.id,
  name: getSessionDisplayName(session),
  workingDir: session.working_dir,
  updatedAt: session.updated_at,
  createdAt: session.created_at,
  lastMessageAt: session.last_message_at,
  archivedAt: session.archived_at,
  projectId: session.project_id,
  providerId: session.provider_name,
  modelId: session.model_config?.model_name,
  userSetName: session.user_set_name,
  hasRecipe: session.recipe !== undefined,
})
