/*
 * Routes what the backend sends for a session to the function that handles it, with all of them
 * working on one transcript. `createSessionUpdateAdapter` keeps that transcript and the state of
 * the tool calls in its closure. The methods that change messages edit them in place there and
 * return effects, which are left to the caller to carry out. The resulting messages are read
 * separately, through `getMessages`.
 */
import type {
  SessionInfoUpdate,
  SessionNotification,
  SessionUpdate,
} from '@agentclientprotocol/sdk/unstable'
import { readUpdateMeta } from '../../../../protocol/acpMeta'
import type { ChatMessage } from '../chatMessage'
import type {
  ElicitationRequestRecord,
  ElicitationStatus,
  PermissionRequestRecord,
} from '../requestRecords'
import { Transcript } from '../transcript'
import { messagesChanged, type SessionEffect } from './effects'
import { mergeMessageChunk, mergeThoughtChunk } from './messageChunks'
import { applyQemSessionUpdate, type ConversationNews } from './qemUpdates'
import {
  addElicitation,
  addToolConfirmation,
  removeToolConfirmation,
  setElicitationStatus,
} from './questionMessages'
import { addToolRequest, addToolResponse, KnownToolCalls } from './toolCalls'

type Effects = readonly SessionEffect[]

/**
 * Yields up to two effects. An empty or null title counts as no name, but a null `activeRunId`
 * passes the check, since only undefined means that the update says nothing about the run. So a
 * null run without a title still gives a `sessionInfo` effect.
 */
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
  toolCalls: KnownToolCalls,
  update: SessionUpdate,
): Effects {
  switch (update.sessionUpdate) {
    case 'user_message_chunk':
      return mergeMessageChunk(transcript, 'user', update)
    case 'agent_message_chunk':
      return mergeMessageChunk(transcript, 'assistant', update)
    case 'agent_thought_chunk':
      return mergeThoughtChunk(transcript, update)
    // Both tool cases share `toolCalls`. The request is accumulated there first, so a later update
    // with just a status still yields a result with the call's title and kind.
    case 'tool_call':
      return addToolRequest(transcript, toolCalls, update)
    case 'tool_call_update':
      return addToolResponse(transcript, toolCalls, update)
    case 'session_info_update':
      return readSessionInfo(update)
    // Updates that aren't shown. Qem has a more detailed usage update of its own.
    case 'usage_update':
    case 'plan':
    case 'plan_update':
    case 'plan_removed':
    case 'available_commands_update':
    case 'current_mode_update':
    case 'config_option_update':
    case 'notice':
    case 'compaction_update':
    case 'compaction_summary_chunk':
    case 'prompt_suggestions_update':
    case 'cursor_update':
    case 'subagent_update':
    case 'session_message':
    case 'session_message_chunk':
      return []
    // As long as each variant of the union has a case, `update` has the type never here, so a
    // variant added to the types stops compilation. At run time an unknown update simply has no
    // effects.
    default:
      // Newer backends may send updates that these types don't include.
      update satisfies never
      return []
  }
}

/**
 * Applies a session's updates from the backend to its messages and returns the resulting effects.
 * `printed` is the output of running tools that an earlier adapter has received.
 */
export function createSessionUpdateAdapter(
  messages: readonly ChatMessage[] = [],
  printed?: KnownToolCalls['printed'],
) {
  const transcript = new Transcript(messages)
  // Reads the ids of the results already in `messages`, so that a result which arrives again isn't
  // added twice.
  const toolCalls = new KnownToolCalls(messages, printed)
  // `printed` is the live map and not a copy. Handing it to the next adapter lets the output of a
  // running call continue where it was.
  return {
    printed: toolCalls.printed,
    apply: ({ update }: SessionNotification) =>
      dispatchSessionUpdate(transcript, toolCalls, update),
    // Works on the same transcript as `apply`, so notices and replies end up in one list in the
    // order of their arrival.
    applyQem: (news: ConversationNews) => applyQemSessionUpdate(transcript, news),
    applyPermissionRequest: (record: PermissionRequestRecord) =>
      addToolConfirmation(transcript, record),
    cancelPermissionRequest: (toolCallId: string, generation?: string) =>
      removeToolConfirmation(transcript, toolCallId, generation),
    applyElicitationRequest: (record: ElicitationRequestRecord) =>
      addElicitation(transcript, record),
    applyElicitationStatus: (id: string, status: ElicitationStatus) =>
      setElicitationStatus(transcript, id, status),
    /** Adds a message that this window sent into the running turn. */
    addLocalSteer(message: ChatMessage & { id: string }): Effects {
      // The id is needed besides the message because `localSteers` records which messages came
      // from this window.
      transcript.append(message)
      transcript.localSteers.add(message.id)
      return messagesChanged
    },
    // An empty list of effects means that no message had one of the ids.
    removeMessages: (ids: ReadonlySet<string>): Effects =>
      transcript.rewrite((message) => (ids.has(message.id ?? '') ? undefined : message))
        ? messagesChanged
        : [],
    hasMessage: (id: string) => transcript.findById(id) !== undefined,
    getMessages: () => transcript.getMessages(),
  }
}

/**
 * Derived from the factory, so a method added there belongs to the type without a second
 * declaration.
 */
export type SessionUpdateAdapter = ReturnType<typeof createSessionUpdateAdapter>
