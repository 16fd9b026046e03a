import type {
  CreateElicitationResponse,
  ElicitationContentValue,
} from '@agentclientprotocol/sdk/unstable'
import type { ElicitationRequest } from '../../../protocol/elicitation'
import type { ElicitationStatus } from '../chat/requestRecords'
import { chatStore } from '../chat/store'
import { isBeingStopped } from './isBeingStopped'
import { isTakenBack } from './isTakenBack'

export type ElicitationValues = Record<string, ElicitationContentValue>

interface Pending {
  sessionId: string
  timer: ReturnType<typeof setTimeout>
  withdraw: () => void
  answer(response: CreateElicitationResponse): void
}

const timeToAnswer = 300_000
const pending = new Map<string, Pending>()
/** Epoch milliseconds at which forms expire that the user has begun to fill in, by their id. */
const extended = new Map<string, number>()
/**
 * Ids of forms whose connection was lost, by their question. If the agent asks the same again, the
 * form keeps its id and the user can continue typing.
 */
const interrupted = new Map<string, string>()

/**
 * Shows the agent's form and resolves with the user's response. The signal is aborted when the
 * agent no longer waits for it.
 */
export async function handleElicitationRequest(
  request: ElicitationRequest,
  signal?: AbortSignal,
): Promise<CreateElicitationResponse> {
  const { mode, sessionId, message, requestedSchema } = request
  if (mode !== 'form' || !sessionId || isBeingStopped(sessionId)) return { action: 'cancel' }
  const question = JSON.stringify([sessionId, message, requestedSchema])
  const id = interrupted.get(question) ?? `acp_elicitation_${crypto.randomUUID()}`
  interrupted.delete(question)
  extended.delete(id)
  return new Promise((answer) => {
    const withdraw = () => {
      finish(id, signal?.aborted ? 'cancelled' : 'expired', { action: 'cancel' })
      chatStore.resolveUserInputRequest(sessionId, `elicitation:${id}`)
    }
    const entry = { sessionId, answer, withdraw, timer: setTimeout(withdraw, timeToAnswer) }
    pending.set(id, entry)
    signal?.addEventListener('abort', () => {
      if (pending.get(id) !== entry) return
      if (isTakenBack(signal)) return withdraw()
      pending.delete(id)
      clearTimeout(entry.timer)
      interrupted.set(question, id)
      answer({ action: 'cancel' })
    })
    const expiresAt = Date.now() + timeToAnswer
    chatStore.applyElicitationRequest({ id, sessionId, request, expiresAt })
  })
}

/** Starts the time limit anew, since the user is just filling in the form. */
export function extendElicitation(id: string): void {
  const request = pending.get(id)
  if (!request) return
  clearTimeout(request.timer)
  request.timer = setTimeout(request.withdraw, timeToAnswer)
  extended.set(id, Date.now() + timeToAnswer)
}

export const getExtendedExpiry = (id: string) => extended.get(id)

/** Returns false if the form was already answered or cancelled, or has expired. */
export function submitElicitation(
  sessionId: string,
  id: string,
  values: ElicitationValues,
): boolean {
  if (pending.get(id)?.sessionId !== sessionId) return false
  finish(id, 'submitted', { action: 'accept', content: values })
  chatStore.resolveUserInputRequest(sessionId, `elicitation:${id}`)
  return true
}

/**
 * Cancels the forms of a session. The caller must also end the turn, or the session stays in the
 * state of waiting for the user.
 */
export function cancelSessionElicitations(sessionId: string): void {
  for (const [id, request] of pending)
    if (request.sessionId === sessionId) finish(id, 'cancelled', { action: 'cancel' })
}

function finish(id: string, status: ElicitationStatus, response: CreateElicitationResponse): void {
  const request = pending.get(id)
  if (!request) return
  pending.delete(id)
  extended.delete(id)
  clearTimeout(request.timer)
  chatStore.setElicitationStatus(request.sessionId, id, status)
  request.answer(response)
}
