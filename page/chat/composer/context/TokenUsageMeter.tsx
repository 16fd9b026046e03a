import { cn } from '../../../ui/cn'
import { ContextAlertPopover } from './ContextAlertPopover'
import type { ContextAlert } from './contextAlert'
import { alertLooks, chooseAlertType } from './warningLevels'

interface Props {
  totalTokens: number
  /** 0 while unknown. */
  tokenLimit: number
  alert?: ContextAlert
}

function formatMeterTokens(tokens: number): string {
  if (tokens >= 1_000_000) return `${Math.round(tokens / 1_000_000)}M`
  return tokens >= 1000 ? `${Math.round(tokens / 1000)}k` : String(tokens)
}

/** Shows how full the model's context is. */
export function TokenUsageMeter({ totalTokens, tokenLimit, alert }: Props) {
  if (!tokenLimit) return null
  const percent = Math.round((totalTokens / tokenLimit) * 100)
  const { text: color } = alertLooks[chooseAlertType(percent / 100)]
  return (
    <ContextAlertPopover alert={alert}>
      <span className={cn('whitespace-nowrap font-mono text-xs', color)}>
        {formatMeterTokens(totalTokens)} / {formatMeterTokens(tokenLimit)} · {percent}%
      </span>
    </ContextAlertPopover>
  )
}
