import { addToDraft, newChatDraft } from '../../chat/composer/drafts'
import type { ChatSubmission } from '../../core/chat/chatSubmission'
import type { ConfiguredExtension } from '../../core/extensions/extensionConfig'
import type { SessionRecord } from '../../core/session/sessionRecord'
import { createRecipeSession, openChat } from '../../core/session/startChat'
import { getNewChatWorkingDir } from '../../shell/navigation/newChatWorkingDir'

interface PairRequest {
  initialMessage?: ChatSubmission
  noAutoSubmit?: boolean
  recipe?: { recipeDeeplink?: string; recipeId?: string }
}

async function start(
  { initialMessage, noAutoSubmit, recipe }: PairRequest,
  getExtensions: (forceRefresh: boolean) => Promise<readonly ConfiguredExtension[]>,
): Promise<SessionRecord> {
  const create = async () =>
    createRecipeSession(await getNewChatWorkingDir(), {
      ...recipe,
      allExtensions: await getExtensions(true),
    })
  try {
    return await openChat(create, { initialMessage, noAutoSubmit, runsRecipe: true })
  } catch (error) {
    if (initialMessage) addToDraft(newChatDraft, initialMessage.msg, initialMessage.isFromLink)
    throw error
  }
}

const started = new Map<string, ReturnType<typeof start>>()

/**
 * Creates the session for a history entry, only once however often the entry is shown. On failure
 * the message is put into the text box of the home screen.
 */
export function startPairSession(
  entryKey: string,
  ...request: Parameters<typeof start>
): ReturnType<typeof start> {
  const starting = started.get(entryKey) ?? start(...request)
  started.set(entryKey, starting)
  return starting
}
