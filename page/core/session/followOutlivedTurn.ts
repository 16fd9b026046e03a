import { isAcpReconnecting } from '../acp/connection'
import { type ChatMessage, getPlainText } from '../chat/messages'
import { beginsTurn, isAnswered } from '../chat/speakers'
import { subscribeSession } from '../chat/store'
import { getTurnStatus } from '../chat/turnStatus'

/**
 * A prompt's answer goes down with its connection, but the turn may go on. Calls back when it has
 * come to its end; not when the user stopped it, or when the prompt or the turn was lost as well.
 */
export function followOutlivedTurn(sessionId: string, prompt: ChatMessage, onFinish: () => void) {
  const stop = subscribeSession(sessionId, (snapshot) => {
    // Until the session has been loaded again, nobody knows.
    if (isAcpReconnecting() || getTurnStatus(snapshot) !== 'idle') return
    stop()
    const { messages, stopReason } = snapshot
    const last = messages.findLast(beginsTurn)
    const hasArrived = last && getPlainText(last).trim() === getPlainText(prompt).trim()
    if (hasArrived && !stopReason && isAnswered(messages)) onFinish()
  })
}
