import type {
  SessionInfoUpdate,
  SessionNotification,
  SessionUpdate,
} from '@agentclientprotocol/sdk/unstable'
import { readUpdateMeta } from '../../../../protocol/acpMeta'
import type { QemSessionNotification_unstable } from '../../../../protocol/messages'
import type { ElicitationRequestRecord } from '../../requests/elicitations'
import type { PermissionRequestRecord } from '../../requests/permissions'
import type { ChatMessage } from '../messages'
import { Transcript } from '../transcript'
import { messagesChanged, type SessionEffect } from './effects'
import { mergeMessageChunk, mergeThoughtChunk } from './messageChunks'
import { applyQemSessionUpdate } from './qemUpdates'
import { addToolRequest, addToolResponse, ToolCalls } from './toolCalls'
import {
  addElicitation,
  addToolConfirmation,
  removeToolConfirmation,
  setElicitationStatus,
} from './userRequests'

type Effects = readonly SessionEffect[]

function readSessionInfo({ title, _meta }: SessionInfoUpdate): Effects {
  const { activeRunId, queuedSteer } = readUpdateMeta(_meta)
  const effects: SessionEffect[] = []
  const name = title || undefined
  if (name !== undefined || activeRunId !== undefined)
    effects.push({ type: 'sessionInfo', name, activeRunId })
  if (queuedSteer) effects.push({ type: 'localSteerConfirmed', messageId: queuedSteer.messageId })
  return effects
}

function dispatchSessionUpdate(
  transcript: Transcript,
  toolCalls: ToolCalls,
  update: SessionUpdate,
): Effects {
  switch (update.sessionUpdate) {
    case 'user_message_chunk':
      return mergeMessageChunk(transcript, 'user', update)
    case 'agent_message_chunk':
      return mergeMessageChunk(transcript, 'assistant', update)
    case 'agent_thought_chunk':
      return mergeThoughtChunk(transcript, update)
    case 'tool_call':
      return addToolRequest(transcript, toolCalls, update)
    case 'tool_call_update':
      return addToolResponse(transcript, toolCalls, update)
    case 'session_info_update':
      return readSessionInfo(update)
    default:
      // Among them the standard `usage_update`: the product's own tells more.
      return []
  }
}

/** Turns what the backend sends for one session into its messages and the effects beside them. */
export function createSessionUpdateAdapter(messages: readonly ChatMessage[] = []) {
  const transcript = new Transcript(messages)
  const toolCalls = new ToolCalls(messages)
  return {
    apply: ({ update }: SessionNotification) =>
      dispatchSessionUpdate(transcript, toolCalls, update),
    applyQem: (notification: QemSessionNotification_unstable) =>
      applyQemSessionUpdate(transcript, notification),
    applyPermissionRequest: (record: PermissionRequestRecord) =>
      addToolConfirmation(transcript, record),
    cancelPermissionRequest: (toolCallId: string, generation?: string) =>
      removeToolConfirmation(transcript, toolCallId, generation),
    applyElicitationRequest: (record: ElicitationRequestRecord) =>
      addElicitation(transcript, record),
    applyElicitationStatus: (id: string, status: 'submitted' | 'cancelled') =>
      setElicitationStatus(transcript, id, status),
    /** Adds a message that this window has sent into the running turn. */
    addLocalSteer(message: ChatMessage & { id: string }): Effects {
      transcript.append(message)
      transcript.localSteers.add(message.id)
      return messagesChanged
    },
    removeMessages: (ids: ReadonlySet<string>): Effects =>
      transcript.rewrite((message) => (ids.has(message.id ?? '') ? undefined : message))
        ? messagesChanged
        : [],
    hasMessage: (id: string) => transcript.findById(id) !== undefined,
    getMessages: () => transcript.getMessages(),
  }
}

export type SessionUpdateAdapter = ReturnType<typeof createSessionUpdateAdapter>
