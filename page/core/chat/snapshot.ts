import type { StopReason } from '@agentclientprotocol/sdk/unstable'
import type { ToolNotification } from '../../../protocol/acpMeta'
import type { Pages } from '../pagedList'
import type { SessionRecord } from '../session/sessionRecord'
import type { LiveText } from './liveText'
import { type ChatMessage, ChatState } from './messages'

export interface TokenState {
  readonly inputTokens: number
  readonly outputTokens: number
  /** What the model's context holds now. */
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

/** What a running tool tells, kept beside the messages until the next prompt. */
export interface SessionNotification {
  readonly type: 'Notification'
  /** The tool call that it belongs to. */
  readonly request_id: string
  readonly message:
    | { method: 'notifications/message'; params: Params<'message'> }
    | { method: 'notifications/progress'; params: Params<'progress'> }
    | { method: 'platform_event'; params: Params<'platform_event'> }
    | { method: 'qem/live_output'; text: LiveText }
}

/** A session at one moment. It never changes, and shares what has not changed with the next one. */
export interface SessionSnapshot {
  readonly session?: SessionRecord
  readonly messages: readonly ChatMessage[]
  readonly tokenState: TokenState
  /** Of the current prompt. */
  readonly notifications: Pages<SessionNotification>
  readonly progressMessage?: string
  readonly chatState: ChatState
  readonly sessionLoadError?: string
  readonly submitError?: string
  readonly activePromptAttemptId: string | null
  /** The backend's id of the running turn. */
  readonly activeRunId: string | null
  readonly pendingCancelPromptAttemptId: string | null
  /** Another window has the agent at work here. */
  readonly isBusyElsewhere?: boolean
  /** How the agent has ended the last turn. None after one that failed or was cut off. */
  readonly stopReason?: StopReason
  /** When words last came in since the conversation was loaded, in milliseconds since the epoch. */
  readonly lastWordsAt?: number
}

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
