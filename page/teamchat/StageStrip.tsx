/*
 * Shows a deal's position in its funnel as a bar, a label and an order/total count, next to a
 * badge fed with the time of the last follow-up. The button opens the deal in the CRM through the
 * host.
 */
import { useIntl } from 'react-intl'
import { buildAqoCrmUrl } from '../core/aqo/crmUrl'
import type { ColabLead } from '../core/aqo/leads'
import { Button } from '../ui/Button'
import type { ColabStageMeta } from './client/records'
import { IdleDealBadge } from './IdleDealBadge'
import { colabMessages as messages } from './messages'

interface Props {
  stage: ColabStageMeta
  /** Time of the newest follow-up or note. */
  lastFollowUp: string
  lead: ColabLead | null
  leadId: string
}

/** Stage of the deal, and how long nobody has followed up on it. */
export function StageStrip({ stage, lastFollowUp, lead, leadId }: Props) {
  const { formatMessage } = useIntl()
  const { order, total, label, next_label } = stage
  // Stage 3 of 7 gives 43. A total of 0 would divide by zero, so it counts as 0 percent. The value
  // may exceed 100 when `order` is above `total`: the tooltip then shows it as it is, while the
  // bar stops at 100.
  const percent = total > 0 ? Math.round((order / total) * 100) : 0
  const openFollowUp = () => {
    // `lead` may be null, so the link can be built from `leadId` alone, with an empty customer id.
    const deal = buildAqoCrmUrl({ id: leadId, customer_id: lead?.customer_id ?? '' })
    // Nothing waits for the host, and a rejected call is dropped without a message.
    void hostBridge.openExternal(`${deal}#follow`).catch(() => {})
  }
  return (
    <div className="flex h-9 shrink-0 items-center gap-3 border-border-primary border-b px-4 text-xs">
      <span
        title={formatMessage(messages.funnelTooltip, { order, total, percent })}
        className="h-1.5 w-24 shrink-0 overflow-hidden rounded-full bg-background-tertiary"
      >
        <span
          style={{ width: `${Math.min(100, percent)}%` }}
          className="block h-full rounded-full bg-background-info"
        />
      </span>
      <span className="truncate font-medium">{label}</span>
      <span className="shrink-0 text-text-quiet tabular-nums">
        {order}/{total}
      </span>
      <IdleDealBadge last={lastFollowUp} />
      {next_label && (
        <span className="truncate text-text-quiet max-[999px]:hidden">
          {formatMessage(messages.nextStep)} {next_label}
        </span>
      )}
      <Button variant="ghost" size="xs" onClick={openFollowUp} className="ml-auto text-xs">
        {formatMessage(messages.writeFollow)}
      </Button>
    </div>
  )
}
