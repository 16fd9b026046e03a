import { useIntl } from 'react-intl'
import { cn } from '../ui/cn'
import { colabMessages as messages } from './messages'
import { parseColabTime } from './time/parseColabTime'

const dayMs = 86_400_000
const [idleDays, lateDays, stalledDays] = [3, 7, 14]

/** Warns when nobody has followed up on the deal for days. */
export function IdleDealBadge({ last }: { last: string }) {
  const { formatMessage } = useIntl()
  const time = parseColabTime(last)
  const days = time === undefined ? 0 : Math.floor((Date.now() - time) / dayMs)
  if (days < idleDays) return null
  const isStalled = days >= stalledDays
  return (
    <span
      title={formatMessage(messages.lastFollowTooltip, { value: last })}
      className={cn(
        'shrink-0 rounded-full px-2 py-0.5',
        isStalled
          ? 'bg-background-danger/15 text-text-danger'
          : days >= lateDays
            ? 'bg-orange-500/15 text-orange-800 dark:text-orange-300'
            : 'bg-background-secondary text-text-quiet',
      )}
    >
      {formatMessage(isStalled ? messages.stalledDays : messages.idleDays, { days })}
    </span>
  )
}
