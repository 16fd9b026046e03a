import { Check } from 'lucide-react'
import type { TodoItem } from './todoPlan'

interface Props extends Pick<TodoItem, 'state'> {
  /** Animates the mark of the state `current`. */
  isPulsing?: boolean
}

/** Small mark for the state of a plan, or of one of its steps. */
export const DockMark = ({ state, isPulsing = false }: Props) => (
  <span aria-hidden="true" className="flex size-3.5 shrink-0 items-center justify-center">
    {state === 'done' && (
      <Check className="size-3.5 rounded-sm bg-background-success/25 p-0.5 text-green-700 dark:text-green-400" />
    )}
    {state === 'current' && (
      <span className="relative size-2 rounded-full bg-background-info">
        {isPulsing && (
          <span className="absolute inset-0 rounded-full bg-background-info opacity-75 animate-ping" />
        )}
      </span>
    )}
    {state === 'pending' && <span className="size-2 rounded-full border border-text-secondary" />}
  </span>
)
