/*
 * Draws a horizontal bar that fills from the left by scaling its inner element.
 */
import type { ComponentProps } from 'react'
import { cn } from '../../../ui/cn'

interface Props extends ComponentProps<'div'> {
  /** How much of it is filled, from 0 to 1. */
  share: number
}

/**
 * The share is not clamped here, so callers must keep it in range.
 */
export const Bar = ({ share, className, ...rest }: Props) => (
  <div
    className={cn('h-1.5 overflow-hidden rounded-full bg-background-tertiary', className)}
    {...rest}
  >
    <div
      className="h-full origin-left bg-background-info"
      style={{ transform: `scaleX(${share})` }}
    />
  </div>
)
