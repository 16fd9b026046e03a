import { ChevronDown, ChevronUp } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import type { SessionListItem } from '../../core/session/sessionList'
import { Button } from '../../ui/Button'
import { groupSessionsByDate } from './groupSessionsByDate'
import { sessionsMessages as messages } from './messages'

import { type CardsProps, SessionsByDay } from './SessionsByDay'

/** Collapsible group of scheduled runs, so that they don't bury the user's own chats. */
export function ScheduledJobs({
  sessions,
  ...cards
}: CardsProps & { sessions: readonly SessionListItem[] }) {
  const { formatMessage } = useIntl()
  const [isExpanded, setIsExpanded] = useState(false)
  return (
    <section>
      <Button
        variant="ghost"
        aria-expanded={isExpanded}
        onClick={() => setIsExpanded(!isExpanded)}
        className="-ml-3 px-3"
      >
        {formatMessage(messages.scheduledJobs)}
        <span className="rounded-full bg-background-tertiary px-2 text-xs leading-5">
          {formatMessage(messages.scheduledJobsCount, { count: sessions.length })}
        </span>
        {isExpanded ? <ChevronUp /> : <ChevronDown />}
      </Button>
      {isExpanded && <SessionsByDay {...cards} groups={groupSessionsByDate(sessions)} />}
    </section>
  )
}
