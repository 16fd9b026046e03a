import type {
  PermissionOptionKind,
  RequestPermissionRequest,
  RequestPermissionResponse,
} from '@agentclientprotocol/sdk/unstable'
import type { PermissionRequestRecord } from '../chat/requestRecords'
import { chatStore } from '../chat/store'
import { isBeingStopped } from './isBeingStopped'
import { isTakenBack } from './isTakenBack'

const optionKinds = {
  allow_once: 'allow_once',
  always_allow: 'allow_always',
  deny_once: 'reject_once',
  always_deny: 'reject_always',
} satisfies Record<string, PermissionOptionKind>

export type PermissionChoice = keyof typeof optionKinds | 'cancel'

interface Pending extends PermissionRequestRecord {
  answer(response: RequestPermissionResponse): void
}

const pending = new Map<string, Pending>()
const requestKey = (sessionId: string, toolCallId: string) => `${sessionId}\0${toolCallId}`
const cancelled: RequestPermissionResponse = { outcome: { outcome: 'cancelled' } }

/**
 * Shows a permission request until the user answers or cancels it; there is no time limit. When the
 * signal is aborted, the agent no longer waits and the request can't be answered any more.
 */
export function handlePermissionRequest(
  request: RequestPermissionRequest,
  signal?: AbortSignal,
): Promise<RequestPermissionResponse> {
  const key = requestKey(request.sessionId, request.toolCall.toolCallId)
  pending.get(key)?.answer(cancelled)
  if (isBeingStopped(request.sessionId)) return Promise.resolve(cancelled)
  return new Promise((answer) => {
    const record = { generation: crypto.randomUUID(), request }
    const entry = { ...record, answer }
    pending.set(key, entry)
    signal?.addEventListener('abort', () => {
      answer(cancelled)
      if (pending.get(key) !== entry) return
      pending.delete(key)
      const { sessionId, toolCall } = request
      // After a lost connection the card stays on screen until the agent repeats the request or the
      // session is loaded again.
      if (isTakenBack(signal))
        chatStore.cancelPermissionRequest(sessionId, toolCall.toolCallId, record.generation)
    })
    chatStore.applyPermissionRequest(record)
  })
}

/** Returns false without sending anything if the request is no longer active. */
export function answerPermissionRequest(
  sessionId: string,
  toolCallId: string,
  generation: string | undefined,
  choice: PermissionChoice,
): boolean {
  const key = requestKey(sessionId, toolCallId)
  const found = pending.get(key)
  if (!found || found.generation !== generation) return false
  pending.delete(key)
  chatStore.resolveUserInputRequest(sessionId, `permission:${toolCallId}`)
  found.answer(responseFor(found.request, choice))
  return true
}

export function cancelSessionPermissionRequests(sessionId: string): void {
  for (const [key, { request, generation, answer }] of pending) {
    if (request.sessionId !== sessionId) continue
    pending.delete(key)
    chatStore.cancelPermissionRequest(sessionId, request.toolCall.toolCallId, generation)
    answer(cancelled)
  }
}

/** Cancels if the agent doesn't offer the user's choice, rather than picking another option. */
function responseFor(
  request: RequestPermissionRequest,
  choice: PermissionChoice,
): RequestPermissionResponse {
  if (choice === 'cancel') return cancelled
  const option = request.options.find(({ kind }) => kind === optionKinds[choice])
  return option ? { outcome: { outcome: 'selected', optionId: option.optionId } } : cancelled
}
