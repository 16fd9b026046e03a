import type { ComponentProps, WheelEvent } from 'react'
import { cn } from './cn'

/** Classes shared by all text fields. */
export const inputLook = [
  'w-full min-w-0 rounded-md border border-border-primary bg-transparent px-3 text-sm outline-none transition-colors',
  'placeholder:text-text-quiet hover:border-border-tertiary',
  'focus-visible:border-ring-info focus-visible:ring-1 focus-visible:ring-ring-info',
  'aria-invalid:border-border-danger disabled:cursor-not-allowed disabled:opacity-50',
]

/** Blurs a number field on scrolling, since the wheel would change the number. */
export const blurNumberOnWheel = ({ currentTarget }: WheelEvent<HTMLInputElement>) =>
  currentTarget.type === 'number' && currentTarget.blur()

export const Input = ({ className, ...rest }: ComponentProps<'input'>) => (
  <input
    data-slot="input"
    dir="auto"
    className={cn(inputLook, 'h-9', className)}
    onWheel={blurNumberOnWheel}
    {...rest}
  />
)
