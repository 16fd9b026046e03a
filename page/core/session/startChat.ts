import type { ChatSubmission } from '../chat/chatSubmission'
import { AppEvents, dispatchAppEvent } from '../chat/events'
import { RecipeParameterScopesUnsupportedError } from '../errors'
import { ensureRecipeTrusted } from '../recipes/recipeTrust'
import { beginRecipeParameterScope } from '../requests/recipeParameters'
import { type ExtensionChoice, toSessionExtensions } from './chosenExtensions'
import { createSession, type RecipeOptions } from './createSession'
import { getServerCapabilities } from './serverCapabilities'
import type { SessionRecord } from './sessionRecord'

type ChatOptions = Omit<RecipeOptions, 'recipeParameterScopeId'> & ExtensionChoice

/** Creates a session, from a recipe when one is given and the user trusts it. */
export async function createRecipeSession(
  workingDir: string,
  { recipeId, recipeDeeplink, ...choice }: ChatOptions = {},
): Promise<SessionRecord> {
  await ensureRecipeTrusted({ recipeId, recipeDeeplink })
  const scope = recipeDeeplink ? beginRecipeParameterScope() : undefined
  try {
    if (scope && !(await getServerCapabilities()).recipeParameterScopes)
      throw new RecipeParameterScopesUnsupportedError()
    const recipe = { recipeId, recipeDeeplink, recipeParameterScopeId: scope?.id }
    return await createSession(workingDir, await toSessionExtensions(choice), recipe)
  } finally {
    scope?.finish()
  }
}

interface PairViewState {
  disableAnimation: boolean
  initialMessage?: ChatSubmission
  resumeSessionId: string
}

/** Opens a new chat from anywhere in the window; a given text is its first message. */
export async function startChatSession(
  text: string | undefined,
  navigate: (view: 'pair', state: PairViewState) => void,
  workingDir: string,
  options?: ChatOptions,
): Promise<SessionRecord> {
  const session = await createRecipeSession(workingDir, options)
  const initialMessage = text ? { msg: text, images: [] } : undefined
  dispatchAppEvent(AppEvents.SESSION_CREATED, { session })
  dispatchAppEvent(AppEvents.ADD_ACTIVE_SESSION, { sessionId: session.id, initialMessage })
  navigate('pair', { disableAnimation: true, initialMessage, resumeSessionId: session.id })
  return session
}
