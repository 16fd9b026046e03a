import type { SessionNotification, TokenState } from '../snapshot'

/** Result of applying an update, for the store to add to the session's snapshot. */
export type SessionEffect =
  /** The messages changed; `getMessages` returns them. */
  | { type: 'messages' }
  | { type: 'tokenState'; tokenState: Partial<TokenState> }
  | { type: 'progressMessage'; message: string }
  /** `activeRunId` is null when no turn is running any more. */
  | { type: 'sessionInfo'; name?: string; activeRunId?: string | null }
  /** The backend has accepted this message, which was sent into a running turn. */
  | { type: 'localSteerConfirmed'; messageId: string }
  | { type: 'notification'; notification: SessionNotification }

export const messagesChanged: readonly SessionEffect[] = [{ type: 'messages' }]
