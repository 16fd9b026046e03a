import {
  type ForkSessionRequest,
  type ListSessionsRequest,
  type ListSessionsResponse,
  type NewSessionRequest,
  RequestError,
} from '@agentclientprotocol/sdk/unstable'
import {
  type NewSessionMeta,
  readForkSessionMeta,
  readListSessionsMeta,
  readNewSessionMeta,
} from '../../../protocol/acpMeta'
import { messages } from '../../../protocol/fromBackend'
import type { Recipe } from '../../../protocol/records/recipes'
import { enabledExtensions } from '../extensions/configured'
import { toWireExtension } from '../extensions/entries'
import { findRecipe } from '../recipes/library'
import { decodeRecipe } from '../recipes/links'
import { readHistory, writeHistory } from './history'
import { liveSession, type Viewer } from './live'
import {
  changeSession,
  createSession,
  listSessions,
  readSession,
  removeSession,
  type SessionRecord,
  summariseSession,
  toSessionInfo,
} from './sessions'
import { defaultSettings } from './settings'

const pageLength = 30

export async function startSession(
  { cwd, _meta }: NewSessionRequest,
  viewer: Viewer,
): Promise<SessionRecord> {
  const meta = readNewSessionMeta(_meta)
  const recipe = recipeOf(meta)
  const session = createSession({
    ...defaultSettings(),
    cwd,
    title: recipe?.title,
    // Other ACP clients may connect too.
    type: meta.client === 'qem-desktop' ? 'user' : 'acp',
    recipe,
    extensions:
      meta.enabledExtensions ?? recipe?.extensions?.map(toWireExtension) ?? enabledExtensions(),
  })
  liveSession(session.id).addViewer(viewer)
  if (!recipe?.parameters?.length) return session

  const recipeValues = await askParameters(session.id, recipe, meta.recipeParameterScopeId, viewer)
  return changeSession(session.id, (stored) => {
    stored.recipeValues = recipeValues
  })
}

function recipeOf({ recipeId, recipeDeeplink }: NewSessionMeta): Recipe | undefined {
  if (recipeId) return findRecipe(recipeId).recipe
  return recipeDeeplink ? decodeRecipe(recipeDeeplink) : undefined
}

async function askParameters(
  sessionId: string,
  recipe: Recipe,
  parameterScopeId: string | undefined,
  { client }: Viewer,
): Promise<Record<string, string>> {
  const { wire, params, result } = messages.requestRecipeParams
  const question = params.parse({ sessionId, parameters: recipe.parameters, parameterScopeId })
  const { action, values } = result.parse(await client.request(wire, question))
  if (action === 'submit') return values
  removeSession(sessionId)
  throw new RequestError(-32603, 'The recipe was not started', {
    reason: 'recipe_params_cancelled',
  })
}

/** The cursor is the sort key of the previous page's last session. */
export function listPage({ cursor, cwd, _meta }: ListSessionsRequest): ListSessionsResponse {
  const { types, query } = readListSessionsMeta(_meta)
  const wanted = query?.toLowerCase() ?? ''
  const rest = listSessions().filter(
    (session) =>
      session.type !== 'subagent' &&
      (!types || types.includes(session.type)) &&
      (!cwd || session.cwd === cwd) &&
      `${session.title}\n${session.lastMessageSnippet ?? ''}`.toLowerCase().includes(wanted) &&
      (!cursor || sortKeyOf(session) < cursor),
  )
  const page = rest.slice(0, pageLength)
  const last = page.at(-1)
  return {
    sessions: page.map(toSessionInfo),
    nextCursor: last && rest.length > page.length ? sortKeyOf(last) : null,
  }
}

const sortKeyOf = ({ updatedAt, id }: SessionRecord) => `${updatedAt} ${id}`

export function forkSession({ sessionId, cwd, _meta }: ForkSessionRequest): SessionRecord {
  const { conversationBefore = Number.POSITIVE_INFINITY } = readForkSessionMeta(_meta)
  const original = readSession(sessionId)
  const { id } = createSession({
    ...original,
    cwd,
    title: original.title && `${original.title} (copy)`,
    type: 'user',
    runner: undefined,
    scheduleId: undefined,
  })
  const history = readHistory(sessionId).filter((event) => event.created < conversationBefore)
  writeHistory(id, history)
  return summariseSession(id)
}
