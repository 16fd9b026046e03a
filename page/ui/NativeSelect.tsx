import { ChevronDown } from 'lucide-react'
import type { ComponentProps } from 'react'
import { cn } from './cn'
import { inputLook } from './Input'

/** The browser's own select, for lists that are too short to need a search. */
export const NativeSelect = (props: ComponentProps<'select'>) => (
  <div className="relative">
    <select
      className={cn(
        inputLook,
        'h-9 cursor-pointer appearance-none bg-background-primary pr-9 text-text-primary',
      )}
      {...props}
    />
    <ChevronDown className="pointer-events-none absolute top-2.5 right-3 size-4 text-text-secondary" />
  </div>
)
