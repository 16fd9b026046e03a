import type { ComponentProps, WheelEvent } from 'react'
import { cn } from './cn'

/** Shared by all fields that take text. */
export const inputLook = [
  'w-full min-w-0 rounded-md border border-border-primary bg-transparent px-3 text-sm outline-none transition-colors',
  'placeholder:text-text-quiet hover:border-border-tertiary',
  'focus-visible:border-ring-info focus-visible:ring-1 focus-visible:ring-ring-info',
  'aria-invalid:border-border-danger disabled:cursor-not-allowed disabled:opacity-50',
]

/** The wheel would change the number that has the focus, where people only mean to scroll. */
export const keepNumber = ({ currentTarget }: WheelEvent<HTMLInputElement>) =>
  currentTarget.type === 'number' && currentTarget.blur()

export const Input = ({ className, ...rest }: ComponentProps<'input'>) => (
  <input
    data-slot="input"
    className={cn(inputLook, 'h-9', className)}
    onWheel={keepNumber}
    {...rest}
  />
)
