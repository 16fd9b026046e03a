/*
 * Shows the two steps of connecting, the identity check and the catalog fetch, inside a live
 * status region. The panel keeps no state of its own: each new `MarketProgress` redraws both rows,
 * and a row takes its icon and colours from its status alone.
 */
import { Check, Circle, LoaderCircle, X } from 'lucide-react'
import { type MessageDescriptor, useIntl } from 'react-intl'
import { cn } from '../../ui/cn'
import { aqoApiUrl } from '../adapters/serverAddress'
import type { MarketProgress, ProgressRow } from './connectMarket'
import { aqoMarketMessages as messages } from './messages'

/**
 * `satisfies` makes the compiler demand an entry for each status and still keeps the exact type of
 * each `Icon`, so a new status without an icon does not compile.
 */
const icons = {
  pending: { Icon: Circle, look: 'text-text-quiet opacity-50' },
  running: { Icon: LoaderCircle, look: 'animate-spin' },
  done: { Icon: Check, look: 'text-text-success' },
  failed: { Icon: X, look: 'text-text-danger' },
} satisfies Record<ProgressRow['status'], unknown>

/** The steps of connecting to the platform, each with its state and duration. */
export function ProgressPanel({
  progress: { serverUrl, whoami, list },
}: {
  progress: MarketProgress
}) {
  const { formatMessage } = useIntl()
  return (
    <div
      role="status"
      className="flex flex-col gap-2 rounded-lg bg-background-secondary p-4 text-sm"
    >
      <p className="[overflow-wrap:anywhere]">
        {formatMessage(messages.connectingTo, { url: aqoApiUrl(serverUrl) })}
      </p>
      <Row label={messages.progWhoami} {...whoami} />
      <Row label={messages.progList} {...list} />
    </div>
  )
}

/**
 * Only `undefined` hides the duration, so a call of 0 ms still shows `0ms`, whereas an empty note
 * is left out. A done step reads `120ms — 3 skills`; a failed one has its note in the danger
 * colour and without the dash.
 */
function Row({ label, status, ms, note }: ProgressRow & { label: MessageDescriptor }) {
  const { formatMessage } = useIntl()
  const { Icon, look } = icons[status]
  const hasFailed = status === 'failed'
  return (
    <div className="flex gap-2">
      <Icon aria-hidden className={cn('mt-0.5 size-4 shrink-0', look)} />
      <p className="min-w-0 [overflow-wrap:anywhere]">
        <span className={cn(status === 'pending' && 'opacity-60')}>{formatMessage(label)}</span>
        {ms !== undefined && <span className="text-text-quiet"> {ms}ms</span>}
        {note && (
          <span className={hasFailed ? 'text-text-danger' : 'text-text-quiet'}>
            {hasFailed ? ` ${note}` : ` — ${note}`}
          </span>
        )}
      </p>
    </div>
  )
}
