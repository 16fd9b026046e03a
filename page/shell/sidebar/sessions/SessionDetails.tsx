import { useIntl } from 'react-intl'
import { formatMessageTime } from '../../../core/formatMessageTime'
import { lastActivityOf } from '../../../core/session/lastActivity'
import { nameOrUntitled } from '../../../core/session/sessionDisplayName'
import { navigationPanelMessages as messages } from '../messages'
import type { NavSession } from './navSession'

function describeModel({ modelId, providerId }: NavSession) {
  return modelId && providerId ? `${modelId} (${providerId})` : (modelId ?? providerId)
}

/** Content of a session's hover card. */
export function SessionDetails({
  session,
  statusLabel,
}: {
  session: NavSession
  statusLabel: string
}) {
  const intl = useIntl()
  const { formatMessage } = intl
  const time = (text: string) => {
    const parsed = Date.parse(text)
    return Number.isNaN(parsed) ? undefined : formatMessageTime(parsed / 1000, intl)
  }
  const lines = [
    [messages.metaModel, describeModel(session)],
    [messages.metaDirectory, session.workingDir],
    [messages.metaStatus, statusLabel],
    [messages.metaCreated, time(session.createdAt)],
    [messages.metaUpdated, time(lastActivityOf(session))],
  ] as const
  return (
    <>
      <p className="break-words font-medium text-sm text-text-primary">
        {nameOrUntitled(session.name, intl)}
      </p>
      <dl className="mt-2 grid grid-cols-[auto_1fr] gap-x-3 gap-y-1 text-xs">
        {lines.map(
          ([label, value]) =>
            value && (
              <div key={label.id} className="contents">
                <dt className="text-text-quiet">{formatMessage(label)}</dt>
                <dd className="break-all text-text-primary">{value}</dd>
              </div>
            ),
        )}
      </dl>
    </>
  )
}
