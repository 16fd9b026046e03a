import type { ComponentProps } from 'react'
import { cn } from './cn'

/** Error message beside the control or content that it is about. */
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
