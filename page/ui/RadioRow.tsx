import type { ReactNode } from 'react'
import { cn } from './cn'

interface Props {
  /** Name of the radio group, the same for all its rows. */
  name: string
  value: string
  label: string
  description?: string
  isChosen: boolean
  onChoose: () => void
  /** Button for this row, shown left of the radio mark. */
  children?: ReactNode
}

/** A radio button with its label and description. */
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
        className="size-4 shrink-0 cursor-pointer"
      />
    </label>
    {/* Positioned absolutely, so that the radio marks of all rows are aligned. */}
    {props.children && <div className="absolute right-10">{props.children}</div>}
  </div>
)
