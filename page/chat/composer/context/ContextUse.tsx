import { Minimize2 } from 'lucide-react'
import { useIntl } from 'react-intl'
import { CompactThreshold } from './CompactThreshold'
import type { ContextAlert } from './contextAlert'
import { alertBoxMessages as messages } from './messages'
import { useCompactThreshold } from './useCompactThreshold'

const toWidth = (fraction: number) => `${Math.min(100, Math.max(0, Math.round(fraction * 100)))}%`

/** Shows the used context and the auto-compact threshold, with a button to compact now. */
export function ContextUse({ progress, canCompact, onCompact }: ContextAlert) {
  const { current, total } = progress
  const { formatMessage } = useIntl()
  const { threshold, saveThreshold } = useCompactThreshold()

  return (
    <>
      <div className="flex flex-wrap items-center gap-x-1">
        <CompactThreshold threshold={threshold} onSave={saveThreshold} />
        <span className="flex items-center gap-1.5">
          ·
          <button
            type="button"
            disabled={!canCompact}
            onClick={onCompact}
            className="flex cursor-pointer items-center gap-1 rounded-sm hover:underline disabled:pointer-events-none disabled:opacity-50"
          >
            <Minimize2 className="size-3" />
            {formatMessage(messages.compactNow)}
          </button>
        </span>
      </div>
      <div
        data-testid="context-progress-bar"
        className="relative mt-2.5 mb-1 h-0.5 rounded-full bg-current/25"
      >
        <div
          data-testid="context-progress-fill"
          className="h-full rounded-full bg-current"
          style={{ width: toWidth(total > 0 ? current / total : 0) }}
        />
        <div
          data-testid="compact-threshold-marker"
          className="-top-0.5 absolute h-1.5 w-0.5 -translate-x-1/2 rounded-full bg-current"
          style={{ left: toWidth(threshold) }}
        />
      </div>
    </>
  )
}
