import { useIntl } from 'react-intl'
import { readSessionMeta } from '../../../../protocol/acpMeta'
import type { SessionInfo } from '../../../../protocol/records/sessions'
import { useNavigation } from '../../../shell/navigation/viewNavigator'
import { Card } from '../../../ui/Card'
import { cn } from '../../../ui/cn'
import { coversCard } from '../../../ui/coversCard'
import { formatLocalDateTime } from '../formatLocalDateTime'
import { scheduleDetailViewMessages as messages } from './messages'

export function RunCards({ sessions }: { sessions: readonly SessionInfo[] }) {
  const { formatMessage } = useIntl()
  if (sessions.length === 0)
    return <p className="text-text-quiet">{formatMessage(messages.noSessions)}</p>
  return (
    <div className="grid grid-cols-[repeat(auto-fill,minmax(280px,1fr))] gap-3">
      {sessions.map((session) => (
        <RunCard key={session.sessionId} session={session} />
      ))}
    </div>
  )
}

/** Card of a run. Opens its session as a chat. */
function RunCard({ session }: { session: SessionInfo }) {
  const intl = useIntl()
  const { formatMessage } = intl
  const setView = useNavigation()
  const { sessionId, cwd } = session
  const { createdAt, messageCount } = readSessionMeta(session._meta)
  const title = (session.title ?? sessionId) || formatMessage(messages.sessionId, { id: sessionId })
  const date = formatLocalDateTime(createdAt ?? session.updatedAt, intl)
  return (
    <Card
      role="article"
      className="relative gap-1 px-4 transition-colors hover:border-border-tertiary"
    >
      <h3 className="mb-1 flex font-medium">
        <button
          type="button"
          title={`${title}\n${cwd}`}
          className={cn('truncate', coversCard)}
          onClick={() => setView('pair', { disableAnimation: true, resumeSessionId: sessionId })}
        >
          {title}
        </button>
      </h3>
      <div className="flex flex-col gap-0.5 text-text-quiet text-xs *:truncate">
        <p>{formatMessage(messages.created, { date })}</p>
        {messageCount !== undefined && (
          <p>{formatMessage(messages.messages, { count: messageCount })}</p>
        )}
        {cwd && <p>{formatMessage(messages.dir, { path: cwd })}</p>}
        <p>
          {formatMessage(messages.idLabel)} <span className="font-mono">{sessionId}</span>
        </p>
      </div>
    </Card>
  )
}
