/*
 * Starts the session that a pair route asks for and remembers the attempt by history entry. A
 * recipe, if there is one, decides how the session is created; otherwise it gets the extensions
 * chosen from the current configuration. The session is handed to `openChat` together with the
 * first message, and a failure saves that message before it reaches the caller.
 */
import { addToDraft, newChatDraft } from '../../chat/composer/drafts'
import type { ChatSubmission } from '../../core/chat/chatSubmission'
import type { ConfiguredExtension } from '../../core/extensions/extensionConfig'
import { toSessionExtensions } from '../../core/session/chosenExtensions'
import { createSession } from '../../core/session/createSession'
import type { SessionRecord } from '../../core/session/sessionRecord'
import { createRecipeSession, openChat, type RecipeChoice } from '../../core/session/startChat'
import { getNewChatWorkingDir } from '../../shell/navigation/newChatWorkingDir'

interface PairRequest {
  initialMessage?: ChatSubmission
  noAutoSubmit?: boolean
  recipe?: RecipeChoice
}

async function start(
  { initialMessage, noAutoSubmit, recipe }: PairRequest,
  getExtensions: (forceRefresh: boolean) => Promise<readonly ConfiguredExtension[]>,
): Promise<SessionRecord> {
  // Passed to `openChat` as a function, so that a failure in here also ends in the `catch` below
  // and the message is kept.
  async function create() {
    const workingDir = await getNewChatWorkingDir()
    if (recipe) return createRecipeSession(workingDir, recipe)
    const allExtensions = await getExtensions(true)
    return createSession(workingDir, await toSessionExtensions({ allExtensions }))
  }
  try {
    return await openChat(create, { initialMessage, noAutoSubmit })
  } catch (error) {
    // Adds to the draft, then throws again, because the route still has to report the error and go
    // home.
    if (initialMessage) addToDraft(newChatDraft, initialMessage.msg, initialMessage.isFromLink)
    throw error
  }
}

/**
 * Holds promises, not results, so a second call while the first is still running shares it. Failed
 * attempts stay as well: the same entry gets the same error again, and its message isn't added to
 * the draft twice. A new attempt needs a new history entry.
 */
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
