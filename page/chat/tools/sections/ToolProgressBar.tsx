import './progress.css'
import { getPercent } from '../getPercent'
import type { ToolProgress } from '../report/toolReport'

/** Progress of a running tool. Without a total the bar shows an endless animation. */
export function ToolProgressBar({ progress, total, message }: ToolProgress) {
  const percent = total === undefined ? undefined : getPercent(progress, total)
  return (
    <div className="flex flex-col gap-1 py-1 text-xs">
      {message && <span className="text-muted">{message}</span>}
      <div
        role="progressbar"
        aria-label={message}
        aria-valuenow={percent}
        className="h-4 overflow-hidden rounded-full bg-background-secondary"
      >
        {percent === undefined ? (
          <div className="h-full w-1/3 animate-[progress-sweep_1.4s_ease-in-out_infinite] rounded-full bg-background-info" />
        ) : (
          <div
            style={{ width: `${percent}%` }}
            className="h-full rounded-full bg-background-info transition-[width] duration-300"
          />
        )}
      </div>
    </div>
  )
}
