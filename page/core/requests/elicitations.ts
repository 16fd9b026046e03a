import type {
  CreateElicitationResponse,
  ElicitationContentValue,
} from '@agentclientprotocol/sdk/unstable'
import type { ElicitationRequest } from '../../../protocol/elicitation'
import { chatStore } from '../chat/store'

/** A form that waits for the user, as the conversation shows it. */
export interface ElicitationRequestRecord {
  id: string
  sessionId: string
  request: ElicitationRequest
}

export type ElicitationValues = Record<string, ElicitationContentValue>

interface Pending {
  sessionId: string
  timer: ReturnType<typeof setTimeout>
  answer(response: CreateElicitationResponse): void
}

const timeToAnswer = 300_000
const pending = new Map<string, Pending>()

export async function handleElicitationRequest(
  request: ElicitationRequest,
): Promise<CreateElicitationResponse> {
  const { mode, sessionId } = request
  if (mode !== 'form' || !sessionId) return { action: 'cancel' }
  const id = `acp_elicitation_${crypto.randomUUID()}`
  return new Promise((answer) => {
    const expire = () => {
      finish(id, 'cancelled', { action: 'cancel' })
      chatStore.resolveUserInputRequest(sessionId, `elicitation:${id}`)
    }
    pending.set(id, { sessionId, answer, timer: setTimeout(expire, timeToAnswer) })
    chatStore.applyElicitationRequest({ id, sessionId, request })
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
