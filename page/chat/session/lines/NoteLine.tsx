import type { ReactNode } from 'react'
import { cn } from '../../../ui/cn'

interface Props {
  children: ReactNode
  tone?: 'neutral' | 'warning'
  /** Whether the dot pulses, which means that something is in progress. */
  pulsing?: boolean
  role?: 'status'
  'data-testid'?: string
}

/** Status line between the conversation and the composer. */
export function NoteLine({ children, tone = 'neutral', pulsing = true, ...rest }: Props) {
  return (
    <div className="flex items-baseline gap-2 py-1 text-sm text-text-secondary" {...rest}>
      <span
        className={cn(
          'size-2 shrink-0 rounded-full',
          tone === 'warning' ? 'bg-background-warning' : 'bg-text-secondary',
          pulsing && 'animate-pulse',
        )}
      />
      <div className="min-w-0">{children}</div>
    </div>
  )
}
