import type { ComponentProps } from 'react'
import { cn } from './cn'

export const Badge = ({ className, ...rest }: ComponentProps<'span'>) => (
  <span
    className={cn(
      'whitespace-nowrap rounded-full bg-background-secondary px-2 py-0.5 text-text-primary text-xs',
      className,
    )}
    {...rest}
  />
)
