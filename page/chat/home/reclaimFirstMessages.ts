import { isSessionGoneError } from '../../core/errors'
import { chatQueueStore } from '../../core/queue/chatQueueStore'
import { type ChatQueueState, chatQueueKey, type QueuedMessage } from '../../core/queue/queueState'
import { getSessionInfo } from '../../core/session/sessionList'
import { getAttachments } from '../composer/attachments/attachments'
import { getDraft, newChatDraft, takeLeftDraft } from '../composer/drafts'
import { buildSubmission } from '../composer/sending/submission'

const home = chatQueueKey(null)

/** A line of the text box begins with the message. Its user may have typed on behind it. */
function isInTextBox({ content }: QueuedMessage): boolean {
  const { msg } = buildSubmission(getDraft(newChatDraft), getAttachments(newChatDraft))
  return content !== '' && `\n${msg}`.includes(`\n${content}`)
}

/** What was still in the text box waits there. */
const reclaim = ({ messages, sent, ...queue }: ChatQueueState): ChatQueueState => ({
  ...queue,
  messages: [...sent, ...messages].filter((message) => !isInTextBox(message)),
  sent: [],
  paused: true,
})

/** For a text that came later than its message, from a window that was open for longer. */
const leaveToTextBox = (queue: ChatQueueState): ChatQueueState => {
  const doubled = queue.messages.filter(
    (message) => message.images.length === 0 && isInTextBox(message),
  )
  if (doubled.length === 0) return queue
  return { ...queue, messages: queue.messages.filter((message) => !doubled.includes(message)) }
}

/** Nobody finds a chat without messages any more: no list shows it. */
const isLost = (sessionId: string) =>
  getSessionInfo(sessionId).then(({ messageCount }) => messageCount === 0, isSessionGoneError)

/**
 * A window may close before the first message of a new chat has gone out. Such messages wait on the
 * home screen until the user sends them.
 */
export async function reclaimFirstMessages(): Promise<void> {
  await takeLeftDraft(newChatDraft)
  chatQueueStore.update(home, leaveToTextBox)
  void chatQueueStore.open(home, reclaim)
  for (const sessionId of chatQueueStore.listElsewhere())
    if (await isLost(sessionId)) await chatQueueStore.reclaim(sessionId, home, reclaim)
}
