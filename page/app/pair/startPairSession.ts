import { addToDraft, newChatDraft } from '../../chat/composer/drafts'
import type { ChatSubmission } from '../../core/chat/chatSubmission'
import { AppEvents, dispatchAppEvent } from '../../core/chat/events'
import type { ConfiguredExtension } from '../../core/extensions/extensionConfig'
import type { SessionRecord } from '../../core/session/sessionRecord'
import { createRecipeSession } from '../../core/session/startChat'
import { getNewChatWorkingDir } from '../../shell/navigation/newChatWorkingDir'

interface PairRequest {
  initialMessage?: ChatSubmission
  noAutoSubmit?: boolean
  recipe?: { recipeDeeplink?: string; recipeId?: string }
}

/** Without a message of its own a recipe's chat begins with the recipe's prompt. */
export const resolveSessionInitialMessage = (
  { recipe }: Pick<SessionRecord, 'recipe'>,
  initialMessage?: ChatSubmission,
): ChatSubmission | undefined =>
  initialMessage ?? (recipe?.prompt ? { msg: recipe.prompt, images: [] } : undefined)

async function start(
  { initialMessage, noAutoSubmit, recipe }: PairRequest,
  getExtensions: () => Promise<readonly ConfiguredExtension[]>,
) {
  try {
    const workingDir = await getNewChatWorkingDir()
    const allExtensions = await getExtensions()
    const session = await createRecipeSession(workingDir, { ...recipe, allExtensions })
    const opened = {
      sessionId: session.id,
      initialMessage: resolveSessionInitialMessage(session, initialMessage),
      noAutoSubmit,
    }
    dispatchAppEvent(AppEvents.SESSION_CREATED, { session })
    dispatchAppEvent(AppEvents.ADD_ACTIVE_SESSION, opened)
    return opened
  } catch (error) {
    if (initialMessage) addToDraft(newChatDraft, initialMessage.msg)
    throw error
  }
}

const started = new Map<string, ReturnType<typeof start>>()

/**
 * Creates the session that a history entry asks for: once, however often the entry is shown. When
 * that fails, the message waits on the home screen.
 */
export function startPairSession(
  entryKey: string,
  ...request: Parameters<typeof start>
): ReturnType<typeof start> {
  const starting = started.get(entryKey) ?? start(...request)
  started.set(entryKey, starting)
  return starting
}
