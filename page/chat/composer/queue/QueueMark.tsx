import { cn } from '../../../ui/cn'

/** Dot whose colour shows whether the queue is paused. */
export const QueueMark = ({ isPaused }: { isPaused: boolean }) => (
  <span
    className={cn(
      'size-2 shrink-0 rounded-full',
      isPaused ? 'bg-background-warning' : 'bg-background-info',
    )}
  />
)
