import type { ChatSubmission } from '../../../core/chat/chatSubmission'
import type { SessionRecord } from '../../../core/session/sessionRecord'

interface OpenedSession {
  session: SessionRecord
  hasMessages: boolean
  /** What the session was opened with. */
  initialMessage?: ChatSubmission
  /** Whoever opened the session wants the agent to go on in it. */
  shouldStartAgent: boolean
}

const lastMessageAgain: ChatSubmission = { msg: '', images: [] }

/** A recipe can't run before its values are known. Schedules bring theirs along. */
const lacksParameters = ({ session_type, recipe, user_recipe_values }: SessionRecord) =>
  session_type !== 'scheduled' && !!recipe?.parameters?.length && !user_recipe_values

/** What a session sends by itself once it is open. */
export function chooseFirstMessage({
  session,
  hasMessages,
  initialMessage,
  shouldStartAgent,
}: OpenedSession): ChatSubmission | undefined {
  if (initialMessage && session.message_count === 0 && !hasMessages)
    return lacksParameters(session) ? undefined : initialMessage
  if (!shouldStartAgent) return undefined
  if (initialMessage) return hasMessages ? initialMessage : undefined
  return lacksParameters(session) ? undefined : lastMessageAgain
}
