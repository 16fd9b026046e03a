import { cn } from '../../ui/cn'
import { Skeleton } from '../../ui/Skeleton'

interface Props {
  /** In pixels; else the class tells. */
  width?: number
  /** Milliseconds by which it pulses behind the others. */
  delay?: number
  className?: string
}

/** Stands where a line of text, or a picture, is about to appear. */
export const SkeletonBar = ({ width, delay, className }: Props) => (
  <Skeleton
    aria-hidden="true"
    style={{ width, animationDelay: delay ? `${delay}ms` : undefined }}
    className={cn('h-3 max-w-full rounded-full', className)}
  />
)
