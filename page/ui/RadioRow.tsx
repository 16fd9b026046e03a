import type { ReactNode } from 'react'
import { cn } from './cn'

interface Props {
  /** Shared by the rows of one choice. */
  name: string
  value: string
  label: string
  description?: string
  isChosen: boolean
  onChoose: () => void
  /** A button for this row, beside the mark of the choice. */
  children?: ReactNode
}

/** One of several things to choose from, each with what it means. */
export const RadioRow = (props: Props) => (
  <div
    className={cn(
      'relative flex items-center rounded-lg transition-colors hover:bg-background-secondary',
      props.isChosen && 'bg-background-secondary',
    )}
  >
    <label className="flex min-w-0 flex-1 cursor-pointer items-center gap-4 px-3 py-2">
      <span className={cn('min-w-0 flex-1 text-sm', props.children && 'pr-10')}>
        <span className="block">{props.label}</span>
        {props.description && (
          <span className="block text-text-quiet text-xs">{props.description}</span>
        )}
      </span>
      <input
        type="radio"
        name={props.name}
        value={props.value}
        checked={props.isChosen}
        onChange={props.onChoose}
        className="size-4 shrink-0 cursor-pointer accent-background-info"
      />
    </label>
    {/* The mark stands at the same place in every row. */}
    {props.children && <div className="absolute right-10">{props.children}</div>}
  </div>
)
