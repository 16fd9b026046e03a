import { isAcpReconnecting } from '../acp/connection'
import { hasBackendStopped } from '../acp/windowBackend'
import type { ChatSubmission } from '../chat/chatSubmission'
import { markManualCompaction } from '../chat/compactionTracker'
import { spokenSession } from '../chat/spokenSession'
import { chatStoreReader } from '../chat/store'
import { getTurnStatus, isTurnRunning } from '../chat/turnStatus'
import { waitsForNetwork } from '../network/modelPlaces'
import { sessionApi } from '../session/sessionApi'
import { startTurn } from '../session/startTurn'
import { steerTurn } from '../session/steerTurn'
import { followTurn } from '../session/turnEnds'
import { chatHistoryStore } from './chatHistoryStore'
import { chatQueueStore } from './chatQueueStore'
import { chooseStep } from './chooseStep'
import { detectInterruption } from './detectInterruption'
import { append, createQueuedMessage, putFirst, resume } from './queueChanges'
import type { QueuedMessage } from './queueState'
import { takeBack } from './sentMessages'

export function readSituation(sessionId: string) {
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  const isConnected = !isAcpReconnecting() && !hasBackendStopped()
  const isWaiting = waitsForNetwork(snapshot?.session?.provider_name)
  const isSpoken = spokenSession.get().sessionId === sessionId
  return { turn: getTurnStatus(snapshot), isReachable: isConnected && !isWaiting && !isSpoken }
}

/**
 * Takes a message for a chat, whatever the chat is doing. From here on it is safe: it is kept until
 * the agent has it. `typed` are the user's own words of it, by which they may tell the agent to
 * stop. True when the message goes out at once.
 */
export function sendMessage(sessionId: string, submission: ChatSubmission, typed?: string) {
  const message = createQueuedMessage(submission)
  const isTyped = typed !== undefined
  const text = typed ?? submission.msg
  const word = detectInterruption(text)?.matchedText ?? null
  if (submission.msg.trim() === '/compact') markManualCompaction(sessionId)

  const origin = isTyped ? 'typed' : 'given'
  const step = chooseStep({ ...readSituation(sessionId), origin, text })
  if (step === 'send' && startTurn(sessionId, message, followTurn(sessionId))) {
    if (isTyped) chatHistoryStore.addMessage(text.trim() ? text : submission.msg)
    // Whoever goes on in a chat wants the rest of it to go on too.
    if (isTyped && !word) chatQueueStore.update(sessionId, resume)
    return true
  }
  if (step === 'interrupt') {
    chatQueueStore.update(sessionId, putFirst(message, word))
    sessionApi.stop(sessionId)
  } else chatQueueStore.update(sessionId, append(message))
  return false
}

/** Sends a message of the conversation once more, as soon as the agent is free. */
export function resendMessage(sessionId: string, id: string, { msg, images }: ChatSubmission) {
  const snapshot = chatStoreReader.getSnapshot(sessionId)
  const last = snapshot?.messages.at(-1)
  if (last?.role === 'user' && last.id === id) {
    // It stands where it belongs already.
    if (startTurn(sessionId, { msg: '', images: [] }, followTurn(sessionId))) return
    // Without a connection nobody knows whether it has got lost, so a copy may be one too many.
    if (!isTurnRunning(snapshot) && takeBack(sessionId, last, { isHeldBack: false })) return
  }
  if (msg.trim() || images.length > 0) sendMessage(sessionId, { msg: msg.trim(), images })
}

/** Sends a message that has waited. */
export function sendQueued(sessionId: string, message: QueuedMessage) {
  if (startTurn(sessionId, message, followTurn(sessionId)))
    chatHistoryStore.addMessage(message.content)
}

/** Sends a queued message before the others: into the running turn, or else in place of it. */
export async function sendNow(sessionId: string, id: string): Promise<void> {
  const find = () => chatQueueStore.getSnapshot(sessionId).messages.find((one) => one.id === id)
  const choose = (text: string) => chooseStep({ ...readSituation(sessionId), origin: 'now', text })
  const message = find()
  if (!message) return
  let step = choose(message.content)
  if (step === 'steer') {
    if (await steerTurn(sessionId, message)) return chatHistoryStore.addMessage(message.content)
    // It may have arrived all the same.
    if (!find()) return
    step = choose(message.content)
  }
  if (step === 'send') return sendQueued(sessionId, message)
  chatQueueStore.update(sessionId, putFirst(message))
  if (step !== 'wait') sessionApi.stop(sessionId)
}
