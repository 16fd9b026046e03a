import { cn } from '../../ui/cn'
import { Skeleton } from '../../ui/Skeleton'

interface Props {
  /** Width in pixels; by default `className` sets it. */
  width?: number
  /** Delay of the pulse animation in milliseconds. */
  delay?: number
  className?: string
}

/** Placeholder for a line of text or a picture that is loading. */
export const SkeletonBar = ({ width, delay, className }: Props) => (
  <Skeleton
    aria-hidden="true"
    style={{ width, animationDelay: delay ? `${delay}ms` : undefined }}
    className={cn('h-3 max-w-full rounded-full', className)}
  />
)
