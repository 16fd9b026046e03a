import { useMemo } from 'react'
import { useIntl } from 'react-intl'
import { duplicateNameRanks } from '../../../core/session/duplicateNameRanks'
import { ButtonList } from '../ButtonList'
import { navigationPanelMessages as messages } from '../messages'
import type { SessionList } from './limitAndMergeSessions'
import { SessionRow } from './SessionRow'
import { SessionsByProject } from './SessionsByProject'
import type { SessionStatuses } from './sessionStatuses'
import type { useRecentSessions } from './useRecentSessions'

export interface ChatListProps {
  recent: ReturnType<typeof useRecentSessions>
  statuses: SessionStatuses
  /** The session in which live voice is running. */
  activeLiveVoiceSessionId?: string
}

/** The recent sessions, filtered by the search. */
export function ChatList({
  recent,
  shown,
  isSearching,
  statuses,
  activeLiveVoiceSessionId,
}: ChatListProps & { shown: SessionList; isSearching: boolean }) {
  const { formatMessage } = useIntl()
  const { recentSessions, isLoadingSessions } = recent
  const ranks = useMemo(() => duplicateNameRanks(recentSessions), [recentSessions])

  if (recentSessions.length === 0) {
    return (
      <p className="px-2 py-1.5 text-sm text-text-quiet">
        {formatMessage(isLoadingSessions ? messages.loadingChats : messages.noChats)}
      </p>
    )
  }
  return (
    <ButtonList aria-label={formatMessage(messages.chats)}>
      <SessionsByProject
        groups={recent.recentSessionsByProject}
        shown={shown}
        isSearching={isSearching}
        renderRow={(session) => (
          <SessionRow
            key={session.id}
            session={session}
            statuses={statuses}
            active={session.id === recent.activeSessionId}
            isLiveVoiceActive={session.id === activeLiveVoiceSessionId}
            nameRank={ranks.get(session.id)}
            onOpen={recent.handleSessionClick}
            onRenamed={recent.fetchSessions}
          />
        )}
      />
    </ButtonList>
  )
}
