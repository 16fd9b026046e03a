import { useMemo } from 'react'
import { useIntl } from 'react-intl'
import type { ChatMessage } from '../../../core/chat/chatMessage'
import type { SessionNotification } from '../../../core/chat/snapshot'
import { useSessionPart } from '../../../core/chat/useSessionPart'
import { buildActivityLine } from '../../activity/activityLine'

/** Describes what the agent is doing, with its progress. */
export function useTurnActivity(
  sessionId: string,
  structure: readonly ChatMessage[],
  notifications: ReadonlyMap<string, readonly SessionNotification[]>,
) {
  const intl = useIntl()
  const hasActiveRun = useSessionPart(sessionId, (snapshot) => !!snapshot?.activeRunId)
  const progressMessage = useSessionPart(sessionId, (snapshot) => snapshot?.progressMessage)
  return useMemo(
    () =>
      buildActivityLine(
        { messages: structure, hasActiveRun, notifications, progressMessage },
        intl,
      ),
    [structure, hasActiveRun, notifications, progressMessage, intl],
  )
}
