/*
 * Draws a thin progress bar whose fill takes up `percent` of the width. Without a percent the fill
 * spans the full width and pulses, and `aria-valuenow` is left out, which marks the progress as
 * indeterminate.
 */
import { cn } from '../ui/cn'

interface Props {
  label: string
  /** From 0 to 100; undefined while the progress is unknown. */
  percent?: number
  className?: string
}

export const ProgressLine = ({ label, percent, className }: Props) => (
  <div
    role="progressbar"
    aria-label={label}
    aria-valuenow={percent}
    className={cn('h-1 overflow-hidden rounded-full bg-background-tertiary', className)}
  >
    <div
      style={{ width: `${percent ?? 100}%` }}
      className={cn(
        'h-full rounded-full bg-background-info transition-[width] duration-300',
        percent === undefined && 'animate-pulse',
      )}
    />
  </div>
)
