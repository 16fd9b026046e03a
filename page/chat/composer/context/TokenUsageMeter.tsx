import { cn } from '../../../ui/cn'
import { ContextAlertPopover } from './ContextAlertPopover'
import type { ContextAlert } from './contextAlert'

interface Props {
  totalTokens: number
  /** 0 while unknown. */
  tokenLimit: number
  alerts: readonly ContextAlert[]
}

function formatMeterTokens(tokens: number): string {
  if (tokens >= 1_000_000) return `${Math.round(tokens / 1_000_000)}M`
  return tokens >= 1000 ? `${Math.round(tokens / 1000)}k` : String(tokens)
}

function chooseColour(percent: number): string {
  if (percent > 90) return 'text-red-600 dark:text-red-400'
  return percent > 75 ? 'text-orange-700 dark:text-orange-400' : 'text-text-secondary'
}

/** Shows how full the model's context is. */
export function TokenUsageMeter({ totalTokens, tokenLimit, alerts }: Props) {
  if (!tokenLimit) return null
  const percent = Math.round((totalTokens / tokenLimit) * 100)
  return (
    <ContextAlertPopover alerts={alerts}>
      <span className={cn('whitespace-nowrap font-mono text-xs', chooseColour(percent))}>
        {formatMeterTokens(totalTokens)} / {formatMeterTokens(tokenLimit)} · {percent}%
      </span>
    </ContextAlertPopover>
  )
}
