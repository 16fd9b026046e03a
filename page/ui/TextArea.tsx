import type { ComponentProps } from 'react'
import { cn } from './cn'
import { inputLook } from './Input'

/** An `Input` for longer texts. */
export const TextArea = ({ className, ...rest }: ComponentProps<'textarea'>) => (
  <textarea
    data-slot="textarea"
    dir="auto"
    className={cn(inputLook, 'thin-scrollbar resize-none py-2', className)}
    {...rest}
  />
)
