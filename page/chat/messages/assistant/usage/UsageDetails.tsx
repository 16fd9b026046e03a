import { type IntlShape, useIntl } from 'react-intl'
import type { MessageUsage } from '../../../../../protocol/fromBackend'
import { messageUsageStatsMessages as messages } from './messages'
import { UsageStatRow } from './UsageStatRow'
import { formatDuration, formatTokenCount, isFiniteNumber } from './usageFormats'

type Figure = number | null | undefined

const showTokens = (count: Figure) => (isFiniteNumber(count) ? formatTokenCount(count) : undefined)
const showTime = (time: Figure) => (isFiniteNumber(time) ? formatDuration(time) : undefined)

function showCacheRead(
  { cacheReadTokens: read, inputTokens: input }: MessageUsage,
  { formatMessage }: IntlShape,
) {
  if (!isFiniteNumber(read) || !isFiniteNumber(input) || input <= 0) return showTokens(read)
  const percent = Math.round((read / input) * 100)
  return `${formatTokenCount(read)} ${formatMessage(messages.cacheHitRate, { percent })}`
}

const section =
  'flex flex-col gap-0.5 py-1.5 empty:hidden [:not(:empty)~&]:border-text-inverse/20 [:not(:empty)~&]:border-t'

interface Props {
  usage: MessageUsage
  /** Tokens per second, with the unit. */
  rate: string | undefined
}

/** Tooltip with the token counts, cache use and timing of a reply. */
export function UsageDetails({ usage, rate }: Props) {
  const intl = useIntl()
  const { formatMessage } = intl
  return (
    <div className="min-w-40">
      <dl className={section}>
        <UsageStatRow label={formatMessage(messages.input)} value={showTokens(usage.inputTokens)} />
        <UsageStatRow
          sub
          label={formatMessage(messages.cacheRead)}
          value={showCacheRead(usage, intl)}
        />
        <UsageStatRow
          sub
          label={formatMessage(messages.cacheWrite)}
          value={showTokens(usage.cacheWriteTokens)}
        />
        <UsageStatRow
          label={formatMessage(messages.output)}
          value={showTokens(usage.outputTokens)}
        />
        <UsageStatRow label={formatMessage(messages.total)} value={showTokens(usage.totalTokens)} />
      </dl>
      <dl className={section}>
        <UsageStatRow
          label={formatMessage(messages.firstToken)}
          value={showTime(usage.timeToFirstTokenMs)}
        />
        <UsageStatRow label={formatMessage(messages.totalTime)} value={showTime(usage.elapsedMs)} />
        <UsageStatRow label={formatMessage(messages.speed)} value={rate} />
      </dl>
      <p className={`${section} text-amber-400 dark:text-amber-800`}>
        {usage.isCompaction && formatMessage(messages.compaction)}
      </p>
    </div>
  )
}
