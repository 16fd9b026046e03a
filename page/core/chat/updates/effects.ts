import type { SessionNotification, TokenState } from '../snapshot'

/** What an update brings besides its changes to the messages. */
export type SessionEffect =
  /** The messages changed; `getMessages` gives them. */
  | { type: 'messages' }
  | { type: 'tokenState'; tokenState: Partial<TokenState> }
  | { type: 'progressMessage'; message: string }
  /** An `activeRunId` of null: no turn runs any more. */
  | { type: 'sessionInfo'; name?: string; activeRunId?: string | null }
  /** The backend has taken up this message, which was sent into a running turn. */
  | { type: 'localSteerConfirmed'; messageId: string }
  | { type: 'notification'; notification: SessionNotification }

export const messagesChanged: readonly SessionEffect[] = [{ type: 'messages' }]
