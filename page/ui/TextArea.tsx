import type { ComponentProps } from 'react'
import { cn } from './cn'

/** The look of `Input`, for longer texts. */
export const TextArea = ({ className, ...rest }: ComponentProps<'textarea'>) => (
  <textarea
    data-slot="textarea"
    className={cn(
      'thin-scrollbar w-full resize-none rounded-md border border-border-primary bg-transparent px-3 py-2 text-sm outline-none transition-colors',
      'placeholder:text-text-quiet hover:border-border-tertiary',
      'focus-visible:border-ring-info focus-visible:ring-1 focus-visible:ring-ring-info',
      className,
    )}
    {...rest}
  />
)
