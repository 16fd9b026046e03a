import type { ComponentProps } from 'react'
import { cn } from './cn'

/** Says why something has failed, beside what has. */
export const ErrorText = ({ className, ...rest }: ComponentProps<'p'>) => (
  <p
    role="alert"
    className={cn(
      'whitespace-pre-line text-sm text-text-danger [overflow-wrap:anywhere]',
      className,
    )}
    {...rest}
  />
)
