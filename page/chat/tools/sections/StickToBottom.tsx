import type { ReactNode } from 'react'
import { cn } from '../../../ui/cn'

/**
 * Scroll area that follows growing content until the user scrolls up. With `flex-col-reverse` the
 * browser does this by itself, without measuring.
 */
export const StickToBottom = ({
  className,
  children,
}: {
  className: string
  children: ReactNode
}) => (
  <div className={cn('thin-scrollbar flex flex-col-reverse overflow-auto', className)}>
    <div>{children}</div>
  </div>
)
