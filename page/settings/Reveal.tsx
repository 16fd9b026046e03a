import type { ReactNode } from 'react'
import { cn } from '../ui/cn'

interface Props {
  isOpen: boolean
  children: ReactNode
}

/** What matters only while something else is on: it slides in and out, and keeps what was typed. */
export const Reveal = ({ isOpen, children }: Props) => (
  <div
    inert={!isOpen}
    className={cn(
      'grid transition-[grid-template-rows,opacity] duration-200',
      isOpen ? 'grid-rows-[1fr]' : 'grid-rows-[0fr] opacity-0',
    )}
  >
    {/* The room at the edges is for the rings around focused fields. */}
    <div className="-m-1 min-h-0 overflow-hidden">
      <div className="p-1">{children}</div>
    </div>
  </div>
)
