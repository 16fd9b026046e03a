import type { ReactNode } from 'react'
import { cn } from './cn'

/** The frame of a whole page: a column of the window's height. */
export function PageShell({
  children,
  removeTopPadding = false,
  backgroundColor = 'bg-background-primary',
}: {
  children: ReactNode
  removeTopPadding?: boolean
  backgroundColor?: string
}) {
  return (
    <div className="h-dvh">
      <div
        className={cn('flex h-full min-w-0 flex-col', backgroundColor, !removeTopPadding && 'pt-8')}
      >
        {children}
      </div>
    </div>
  )
}
