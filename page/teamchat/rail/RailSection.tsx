/*
 * Frames one block of the rail with an optional header of title, extra content and a count at the
 * right edge.
 */
import type { ReactNode } from 'react'

interface Props {
  title: string
  count?: string | number
  /** Replaces `count`. */
  countNode?: ReactNode
  /** Shown beside the title. */
  extra?: ReactNode
  /**
   * Drops the whole header, so `extra` and the count vanish with it.
   */
  hideHeader?: boolean
  children: ReactNode
}

export function RailSection({ title, count, countNode, extra, hideHeader, children }: Props) {
  // A `count` of 0 shows nothing. `countNode` gives way to `count` only when it is null or
  // undefined.
  return (
    <section aria-label={title} className="px-3 py-2.5">
      {!hideHeader && (
        <div className="mb-2 flex flex-wrap items-center gap-x-2 gap-y-0.5">
          <h3 className="whitespace-nowrap font-medium text-xs">{title}</h3>
          {extra}
          <span className="ml-auto text-text-quiet text-xs">{countNode ?? (count || null)}</span>
        </div>
      )}
      {children}
    </section>
  )
}
