import { getPercent } from '../getPercent'

interface Props {
  /** Text of the plan's current step. */
  label: string
  progress: number
  total: number
  message?: string
}

/** Progress of the running tool within the plan's current step. */
export const StepProgress = ({ label, progress, total, message }: Props) => (
  <div
    data-testid="todo-dock-step-progress"
    className="flex items-center gap-2.5 px-3.5 py-1.5 text-text-secondary text-xs"
  >
    {total > 0 && (
      <div
        role="progressbar"
        aria-label={label}
        aria-valuemin={0}
        aria-valuemax={total}
        aria-valuenow={progress}
        className="h-[3px] min-w-24 flex-1 overflow-hidden rounded-full bg-background-tertiary"
      >
        <div
          style={{ width: `${Math.round(getPercent(progress, total))}%` }}
          className="h-full rounded-full bg-background-info transition-[width] duration-300"
        />
      </div>
    )}
    <span className="max-w-[60%] truncate tabular-nums">{message ?? `${progress}/${total}`}</span>
  </div>
)
