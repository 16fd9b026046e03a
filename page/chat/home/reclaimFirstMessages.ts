import { isSessionGoneError } from '../../core/errors'
import { chatQueueStore } from '../../core/queue/chatQueueStore'
import { type ChatQueueState, chatQueueKey } from '../../core/queue/queueState'
import { getSessionInfo } from '../../core/session/sessionList'
import { getAttachments } from '../composer/attachments/attachments'
import { getDraft, newChatDraft, takeLeftDraft } from '../composer/drafts'
import { buildSubmission } from '../composer/sending/submission'

const home = chatQueueKey(null)

/** What was still in the text box waits there. */
const reclaim = ({ messages, sent, ...queue }: ChatQueueState): ChatQueueState => {
  const { msg } = buildSubmission(getDraft(newChatDraft), getAttachments(newChatDraft))
  const lost = [...sent, ...messages].filter(({ content }) => !content || !msg.includes(content))
  return { ...queue, messages: lost, sent: [], paused: true }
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
  void chatQueueStore.open(home, reclaim)
  for (const sessionId of chatQueueStore.listElsewhere())
    if (await isLost(sessionId)) await chatQueueStore.reclaim(sessionId, home, reclaim)
}
