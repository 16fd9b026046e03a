import type { ReactNode } from 'react'
import { cn } from '../ui/cn'

interface Props {
  isOpen: boolean
  children: ReactNode
}

/**
 * Slides dependent settings in and out. They stay mounted while hidden, so typed text isn't lost.
 */
export const Reveal = ({ isOpen, children }: Props) => (
  <div
    inert={!isOpen}
    className={cn(
      'grid transition-[grid-template-rows,opacity] duration-200',
      isOpen ? 'grid-rows-[1fr]' : 'grid-rows-[0fr] opacity-0',
    )}
  >
    {/* The padding leaves room for focus rings, which `overflow-hidden` would cut off. */}
    <div className="-m-1 min-h-0 overflow-hidden">
      <div className="p-1">{children}</div>
    </div>
  </div>
)
