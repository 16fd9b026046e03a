import type { ComponentProps } from 'react'
import { cn } from '../../../ui/cn'

interface Props extends ComponentProps<'button'> {
  /** Accessible name. */
  label: string
}

/** Icon button below a message. `title` sets its tooltip. */
export function ActionButton({ label, className, ...rest }: Props) {
  return (
    <button
      type="button"
      aria-label={label}
      className={cn(
        'grid size-[22px] cursor-pointer place-items-center rounded-md text-text-secondary transition-colors hover:bg-background-secondary hover:text-text-primary focus-visible:outline-offset-0 disabled:cursor-default disabled:opacity-50 [&_svg]:size-3.5',
        className,
      )}
      {...rest}
    />
  )
}
