import { cn } from '../../../ui/cn'

/** Tells a queue that waits for the user from one that goes on by itself. */
export const QueueMark = ({ isPaused }: { isPaused: boolean }) => (
  <span
    className={cn(
      'size-2 shrink-0 rounded-full',
      isPaused ? 'bg-background-warning' : 'bg-background-info',
    )}
  />
)
