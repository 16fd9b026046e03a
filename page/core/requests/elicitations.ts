import type {
  CreateElicitationResponse,
  ElicitationContentValue,
} from '@agentclientprotocol/sdk/unstable'
import type { ElicitationRequest } from '../../../protocol/elicitation'
import { chatStore } from '../chat/store'
import { isBeingStopped } from './isBeingStopped'
import { isTakenBack } from './isTakenBack'

export type ElicitationValues = Record<string, ElicitationContentValue>

interface Pending {
  sessionId: string
  timer: ReturnType<typeof setTimeout>
  answer(response: CreateElicitationResponse): void
}

const timeToAnswer = 300_000
const pending = new Map<string, Pending>()
/**
 * By what they ask, the ids of the forms whose connection broke. An agent that asks the same again
 * gets the same form, and whoever is typing there isn't disturbed.
 */
const interrupted = new Map<string, string>()

/** The signal tells that nobody waits for the answer any more. */
export async function handleElicitationRequest(
  request: ElicitationRequest,
  signal?: AbortSignal,
): Promise<CreateElicitationResponse> {
  const { mode, sessionId, message, requestedSchema } = request
  if (mode !== 'form' || !sessionId || isBeingStopped(sessionId)) return { action: 'cancel' }
  const question = JSON.stringify([sessionId, message, requestedSchema])
  const id = interrupted.get(question) ?? `acp_elicitation_${crypto.randomUUID()}`
  interrupted.delete(question)
  return new Promise((answer) => {
    const withdraw = () => {
      finish(id, 'cancelled', { action: 'cancel' })
      chatStore.resolveUserInputRequest(sessionId, `elicitation:${id}`)
    }
    const entry = { sessionId, answer, timer: setTimeout(withdraw, timeToAnswer) }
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

/** False when the request has been answered or cancelled or has expired. */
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

/** For callers that end the session's turn too, which ends its waiting for the user. */
export function cancelSessionElicitations(sessionId: string): void {
  for (const [id, request] of pending)
    if (request.sessionId === sessionId) finish(id, 'cancelled', { action: 'cancel' })
}

function finish(
  id: string,
  status: 'submitted' | 'cancelled',
  response: CreateElicitationResponse,
): void {
  const request = pending.get(id)
  if (!request) return
  pending.delete(id)
  clearTimeout(request.timer)
  chatStore.setElicitationStatus(request.sessionId, id, status)
  request.answer(response)
}
