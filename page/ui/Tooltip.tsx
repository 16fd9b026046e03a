import { Tooltip as Kit } from 'radix-ui'
import type { ComponentProps } from 'react'
import { cn } from './cn'

export const TooltipProvider = Kit.Provider
export const Tooltip = Kit.Root
export const TooltipTrigger = Kit.Trigger

export function TooltipContent({
  className,
  arrowClassName,
  sideOffset = 0,
  children,
  ...rest
}: ComponentProps<typeof Kit.Content> & { arrowClassName?: string }) {
  return (
    <Kit.Portal>
      <Kit.Content
        data-slot="tooltip-content"
        sideOffset={sideOffset}
        className={cn(
          'popup z-200 w-fit text-balance rounded-md bg-background-inverse px-3 py-1.5 text-text-inverse text-xs',
          className,
        )}
        {...rest}
      >
        {children}
        <Kit.Arrow
          className={cn(
            'z-200 size-2.5 translate-y-[calc(-50%-2px)] rotate-45 rounded-[2px] bg-background-inverse fill-background-inverse',
            arrowClassName,
          )}
        />
      </Kit.Content>
    </Kit.Portal>
  )
}
