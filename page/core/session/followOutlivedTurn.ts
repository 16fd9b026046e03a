import { isAcpReconnecting } from '../acp/connection'
import { type ChatMessage, getPlainText } from '../chat/chatMessage'
import { cutOffTurns } from '../chat/cutOffTurns'
import { beginsTurn, isAnswered } from '../chat/messageRoles'
import { subscribeSession } from '../chat/store'
import { getTurnStatus } from '../chat/turnStatus'

/**
 * After a lost connection the response to a prompt never arrives, but its turn may continue. Calls
 * back when that turn has finished; not if the user stopped it, or if the prompt or the turn was
 * lost too.
 */
export function followOutlivedTurn(sessionId: string, prompt: ChatMessage, onFinish: () => void) {
  const stop = subscribeSession(sessionId, (snapshot) => {
    // The turn's state is unknown until the session has been loaded again.
    if (isAcpReconnecting() || getTurnStatus(snapshot) !== 'idle') return
    stop()
    const { messages, stopReason } = snapshot
    const last = messages.findLast(beginsTurn)
    const hasArrived = last && getPlainText(last).trim() === getPlainText(prompt).trim()
    if (!hasArrived || stopReason || !isAnswered(messages)) return
    // Other subscribers of this change may find that the reply was cut off in mid-sentence.
    queueMicrotask(() => {
      if (!cutOffTurns.get()[sessionId]) onFinish()
    })
  })
}
