/*
 * Merges two sources into the one record that chat screens read. The session info supplies the id,
 * title, times and counts, partly through `readSessionMeta`, while the metadata from loading
 * supplies the recipe, its values and the working directory that takes precedence. Nothing is
 * stored or requested here.
 */
import { type LoadedSessionMeta, readSessionMeta } from '../../../protocol/acpMeta'
import type { Recipe } from '../../../protocol/records/recipes'
import type { SessionInfo } from '../../../protocol/records/sessions'

/** A session as chat screens show it. The backend doesn't fill all members yet. */
export interface SessionRecord {
  id: string
  name: string
  working_dir: string
  created_at: string
  updated_at: string
  last_message_at?: string
  message_count: number
  extension_data: Record<string, unknown>
  archived_at?: string
  project_id?: string
  provider_name?: string
  session_type?: string
  user_set_name?: boolean
  last_message_snippet?: string
  model_config: { model_name: string; toolshim: boolean } | null
  recipe?: Recipe
  user_recipe_values?: Record<string, string>
  usage?: { total_tokens?: number }
  accumulated_usage?: { input_tokens?: number; output_tokens?: number }
  accumulated_cost?: number
}

/** Includes the optional parameters that the user has left out, so that texts name no placeholder. */
function completeValues({ recipe, userRecipeValues }: LoadedSessionMeta) {
  const optional = recipe?.parameters?.filter(({ requirement }) => requirement === 'optional') ?? []
  const defaults = optional.map(({ key, default: value }) => [key, value ?? ''])
  // Without user values the result is undefined, even if the recipe has defaults. Otherwise the
  // user's values come last and win: defaults `{ lang: 'en', note: '' }` with `{ lang: 'de' }`
  // give `{ lang: 'de', note: '' }`.
  return userRecipeValues && { ...Object.fromEntries(defaults), ...userRecipeValues }
}

export function toSessionRecord(info: SessionInfo, loaded: LoadedSessionMeta): SessionRecord {
  const meta = readSessionMeta(info._meta)
  // The two times stand in for each other: if just one is known, `created_at` and `updated_at`
  // both show it, and if neither is, both are empty strings.
  const created = meta.createdAt ?? info.updatedAt ?? ''
  return {
    id: info.sessionId,
    name: info.title ?? '',
    working_dir: loaded.workingDir ?? info.cwd,
    created_at: created,
    updated_at: info.updatedAt ?? created,
    last_message_at: meta.lastMessageAt,
    message_count: meta.messageCount ?? 0,
    extension_data: {},
    archived_at: meta.archivedAt,
    project_id: meta.projectId,
    provider_name: meta.providerId,
    session_type: meta.sessionType,
    user_set_name: meta.userSetName,
    last_message_snippet: meta.lastMessageSnippet,
    model_config: meta.modelId ? { model_name: meta.modelId, toolshim: false } : null,
    recipe: loaded.recipe,
    user_recipe_values: completeValues(loaded),
  }
}
