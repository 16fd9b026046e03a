/*
 * Draws a bordered card that works as one toggle button. It holds no state: the parent passes
 * whether the card is chosen and changes that in `onChoose`.
 */
import type { ReactNode } from 'react'
import { cn } from '../../ui/cn'

interface Props {
  title: string
  description: string
  isChosen: boolean
  onChoose: () => void
  badge?: ReactNode
  /** Further controls. Clicking them doesn't choose the card. */
  children?: ReactNode
  testId?: string
}

/**
 * A control in `children` has to be raised above the button's overlay, as RecommendedCard does
 * with `relative z-10`. Otherwise the overlay takes its clicks and the card is chosen instead.
 */
export function ChoiceCard({
  title,
  description,
  isChosen,
  onChoose,
  badge,
  children,
  testId,
}: Props) {
  return (
    <div
      data-testid={testId}
      className={cn(
        'relative flex flex-col gap-1 rounded-xl border border-border-primary p-4 transition-colors',
        isChosen ? 'border-border-inverse' : 'hover:border-border-tertiary',
      )}
    >
      <div className="flex items-center justify-between gap-2">
        <button
          type="button"
          aria-pressed={isChosen}
          onClick={onChoose}
          // The button's `::after` covers the whole card, so that a click anywhere chooses it.
          className="cursor-pointer text-left font-medium outline-none after:absolute after:inset-0 after:rounded-xl focus-visible:after:ring-2 focus-visible:after:ring-ring-info"
        >
          {title}
        </button>
        {badge}
      </div>
      <p className="text-sm text-text-quiet">{description}</p>
      {children}
    </div>
  )
}
