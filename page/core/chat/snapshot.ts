import type { StopReason } from '@agentclientprotocol/sdk/unstable'
import type { ToolNotification } from '../../../protocol/acpMeta'
import type { Pages } from '../pagedList'
import type { SessionRecord } from '../session/sessionRecord'
import { type ChatMessage, ChatState } from './chatMessage'
import type { LiveText } from './liveOutput'

export interface TokenState {
  readonly inputTokens: number
  readonly outputTokens: number
  /** Tokens in the model's context now. */
  readonly totalTokens: number
  readonly accumulatedInputTokens: number
  readonly accumulatedOutputTokens: number
  readonly accumulatedTotalTokens: number
  readonly contextLimit?: number
  readonly accumulatedCost?: number | null
}

type Params<Type extends ToolNotification['type']> = Extract<
  ToolNotification,
  { type: Type }
>['params']

/** A notification from a running tool. Stored beside the messages until the next prompt. */
export interface SessionNotification {
  readonly type: 'Notification'
  /** Id of the tool call. */
  readonly request_id: string
  readonly message:
    | { method: 'notifications/message'; params: Params<'message'> }
    | { method: 'notifications/progress'; params: Params<'progress'> }
    | { method: 'platform_event'; params: Params<'platform_event'> }
    | { method: 'qem/live_output'; text: LiveText }
}

/** Immutable state of a session. Unchanged parts are shared between successive snapshots. */
export interface SessionSnapshot {
  readonly session?: SessionRecord
  readonly messages: readonly ChatMessage[]
  /** What can already be read of a session that is still loading and has no `messages` yet. */
  readonly messagesToRead?: readonly ChatMessage[]
  readonly tokenState: TokenState
  /** Notifications from the tools of the current prompt. */
  readonly notifications: Pages<SessionNotification>
  readonly progressMessage?: string
  readonly chatState: ChatState
  readonly sessionLoadError?: string
  readonly submitError?: string
  readonly activePromptAttemptId: string | null
  /** The backend's id of the running turn. */
  readonly activeRunId: string | null
  readonly pendingCancelPromptAttemptId: string | null
  /** Another window's turn is running in this session. */
  readonly isBusyElsewhere?: boolean
  /** Why the agent ended the last turn. Undefined if the turn failed or was cut off. */
  readonly stopReason?: StopReason
  /** Time of the last message update since loading, in milliseconds since the epoch. */
  readonly lastWordsAt?: number
}

/** Messages for the screen. Anything that acts on messages needs a loaded session's `messages`. */
export const getShownMessages = (snapshot: SessionSnapshot = emptySnapshot) =>
  snapshot.messagesToRead ?? snapshot.messages

export const emptySnapshot: SessionSnapshot = {
  messages: [],
  tokenState: {
    inputTokens: 0,
    outputTokens: 0,
    totalTokens: 0,
    accumulatedInputTokens: 0,
    accumulatedOutputTokens: 0,
    accumulatedTotalTokens: 0,
  },
  notifications: [],
  chatState: ChatState.Idle,
  activePromptAttemptId: null,
  activeRunId: null,
  pendingCancelPromptAttemptId: null,
}
