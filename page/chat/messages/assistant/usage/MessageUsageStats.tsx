import { Zap } from 'lucide-react'
import { useIntl } from 'react-intl'
import type { MessageUsage } from '../../../../../protocol/fromBackend'
import { TooltipWrapper } from '../../../../ui/TooltipWrapper'
import { messageUsageStatsMessages as messages } from './messages'
import { UsageDetails } from './UsageDetails'
import {
  computeTokensPerSecond,
  formatTokenCount,
  formatTokenRate,
  isFiniteNumber,
} from './usageFormats'

/** Shows the speed and the token count of a reply, with details in a tooltip. */
export function MessageUsageStats({ usage }: { usage: MessageUsage }) {
  const { formatMessage } = useIntl()
  const speed = computeTokensPerSecond(usage.outputTokens, usage.elapsedMs)
  const rate =
    speed === undefined
      ? undefined
      : `${formatTokenRate(speed)} ${formatMessage(messages.tokensPerSecondUnit)}`
  const total =
    isFiniteNumber(usage.totalTokens) &&
    `${formatTokenCount(usage.totalTokens)} ${formatMessage(messages.tokenUnit)}`
  if (!rate && !total) return null

  return (
    <TooltipWrapper align="end" tooltipContent={<UsageDetails usage={usage} rate={rate} />}>
      <button
        type="button"
        className="flex h-[22px] cursor-default items-center gap-1 whitespace-nowrap rounded-md px-1 font-mono text-[11px] text-text-secondary"
      >
        {rate && <Zap className="size-3" />}
        {[rate, total].filter(Boolean).join(' · ')}
      </button>
    </TooltipWrapper>
  )
}
