/*
 * Draws a horizontal bar filled from the left by a share of its width: 0.25 fills a quarter, 0
 * nothing. Further div props go to the outer element.
 */
import type { ComponentProps } from 'react'
import { cn } from '../ui/cn'

interface Props extends ComponentProps<'div'> {
  /** Filled part, from 0 to 1. */
  share: number
}

export const Bar = ({ share, className, ...rest }: Props) => (
  <div
    className={cn('h-1.5 overflow-hidden rounded-full bg-background-tertiary', className)}
    {...rest}
  >
    <div
      className="h-full rounded-full bg-background-info"
      // Even the smallest progress is visible.
      style={{ width: `${share * 100}%`, minWidth: share > 0 ? 8 : 0 }}
    />
  </div>
)
