import type { ReactNode } from 'react'
import { cn } from '../../../ui/cn'

/**
 * Shows the end of what grows in it, until its reader scrolls up. A column that is laid out from
 * below does that by itself, with nothing to measure.
 */
export const EndView = ({ className, children }: { className: string; children: ReactNode }) => (
  <div className={cn('thin-scrollbar flex flex-col-reverse overflow-auto', className)}>
    <div>{children}</div>
  </div>
)
