import { isAcpReconnecting } from '../acp/connection'
import { beginRecipeParameterScope } from '../agentRequests/recipeParameters'
import { AppEvents, dispatchAppEvent } from '../appEvents'
import type { ChatSubmission } from '../chat/chatSubmission'
import { classifySendError } from '../chat/failureKinds'
import { getErrorMessage, RecipeParameterScopesUnsupportedError } from '../errors'
import { chatQueueStore } from '../queue/chatQueueStore'
import { append, createQueuedMessage, forgetSentId, send } from '../queue/queueChanges'
import { chatQueueKey } from '../queue/queueState'
import { ensureRecipeTrusted } from '../recipes/askForRecipeTrust'
import { createSession, type RecipeOptions } from './createSession'
import { getServerCapabilities } from './serverCapabilities'
import type { SessionRecord } from './sessionRecord'

export type RecipeChoice = Omit<RecipeOptions, 'recipeParameterScopeId'>

/** Creates a session from a recipe that the user trusts. It gets the recipe's own extensions. */
export async function createRecipeSession(
  workingDir: string,
  { recipeId, recipeDeeplink }: RecipeChoice,
): Promise<SessionRecord> {
  await ensureRecipeTrusted({ recipeId, recipeDeeplink })
  const scope = recipeDeeplink ? beginRecipeParameterScope() : undefined
  try {
    if (scope && !(await getServerCapabilities()).recipeParameterScopes)
      throw new RecipeParameterScopesUnsupportedError()
    const recipe = { recipeId, recipeDeeplink, recipeParameterScopeId: scope?.id }
    return await createSession(workingDir, undefined, recipe)
  } finally {
    scope?.finish()
  }
}

interface NewChat {
  /** A recipe's own prompt by default. */
  initialMessage?: ChatSubmission
  /** Puts the initial message into the text box instead of sending it. */
  noAutoSubmit?: boolean
}

const resolveSessionInitialMessage = (
  { recipe }: SessionRecord,
  { initialMessage }: NewChat,
): ChatSubmission | undefined =>
  initialMessage ?? (recipe?.prompt ? { msg: recipe.prompt, images: [] } : undefined)

/** Tries again on the next connection if one is lost. Leftover empty sessions are deleted later. */
async function createWithRetry(create: () => Promise<SessionRecord>): Promise<SessionRecord> {
  try {
    return await create()
  } catch (error) {
    // `isAcpReconnecting` changes a moment after the request has failed.
    await new Promise((resolve) => setTimeout(resolve))
    if (!isAcpReconnecting() || classifySendError(getErrorMessage(error)) !== 'network') throw error
    return createWithRetry(create)
  }
}

/** Opens a chat in the window and queues its initial message. */
export function showChat(sessionId: string, { initialMessage, noAutoSubmit }: NewChat) {
  if (initialMessage && !noAutoSubmit) {
    const message = { ...createQueuedMessage(initialMessage), isOpening: true }
    chatQueueStore.update(sessionId, append(message))
  }
  dispatchAppEvent(AppEvents.ADD_ACTIVE_SESSION, { sessionId, initialMessage, noAutoSubmit })
}

const home = chatQueueKey(null)

/**
 * Stores a new chat's first message until there is a session for it. If the window closes before
 * that, the message waits on the home screen of the next one. Returns the id to forget it by.
 */
export function keepFirstMessage({ initialMessage, noAutoSubmit }: NewChat): string | undefined {
  // A text that is left for the user to send, such as a link's, must not come back as a sent message.
  if (!initialMessage || noAutoSubmit) return undefined
  const kept = createQueuedMessage(initialMessage)
  chatQueueStore.update(home, send({ ...kept, earlierCopies: 0 }))
  return kept.id
}

/** Creates a chat and opens it in the window. */
export async function openChat(
  create: () => Promise<SessionRecord>,
  chat: NewChat = {},
): Promise<SessionRecord> {
  const keptId = keepFirstMessage(chat)
  try {
    const session = await createWithRetry(create)
    dispatchAppEvent(AppEvents.SESSION_CREATED, { session })
    showChat(session.id, { ...chat, initialMessage: resolveSessionInitialMessage(session, chat) })
    return session
  } finally {
    chatQueueStore.update(home, forgetSentId(keptId))
  }
}

interface PairViewState {
  disableAnimation: boolean
  resumeSessionId: string
}

/** Creates a chat with `text` as its first message, and navigates to it. */
export async function startChatSession(
  text: string | undefined,
  navigate: (view: 'pair', state: PairViewState) => void,
  workingDir: string,
): Promise<SessionRecord> {
  const initialMessage = text ? { msg: text, images: [] } : undefined
  const session = await openChat(() => createSession(workingDir), { initialMessage })
  navigate('pair', { disableAnimation: true, resumeSessionId: session.id })
  return session
}
