import { Switch as Kit } from 'radix-ui'
import type { ComponentProps } from 'react'
import { cn } from './cn'

export function Switch({ className, ...rest }: ComponentProps<typeof Kit.Root>) {
  return (
    <Kit.Root
      data-slot="switch"
      className={cn(
        'inline-flex h-4 w-7 shrink-0 cursor-pointer items-center rounded-full bg-text-tertiary p-0.5 transition-colors',
        'data-[state=checked]:bg-background-inverse disabled:cursor-not-allowed disabled:opacity-50',
        className,
      )}
      {...rest}
    >
      <Kit.Thumb
        data-slot="switch-thumb"
        className="block size-3 rounded-full bg-background-primary shadow-sm transition-transform data-[state=checked]:translate-x-3"
      />
    </Kit.Root>
  )
}
