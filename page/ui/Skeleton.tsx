import type { ComponentProps } from 'react'
import { cn } from './cn'

/** A pulsing placeholder for what is still loading. */
export function Skeleton({ className, ...rest }: ComponentProps<'div'>) {
  return (
    <div
      data-slot="skeleton"
      className={cn('animate-pulse rounded-md bg-background-tertiary', className)}
      {...rest}
    />
  )
}
