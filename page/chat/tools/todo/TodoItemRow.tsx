import { Circle, CircleCheck, CircleDot } from 'lucide-react'
import { cn } from '../../../ui/cn'
import { DockMark } from './DockMark'
import type { TodoItem } from './todoPlan'

const panelMarks = {
  done: [CircleCheck, 'text-text-success'],
  current: [CircleDot, 'text-cyan-500'],
  pending: [Circle, 'text-text-tertiary'],
} as const

const textLooks = {
  done: 'text-text-secondary line-through',
  current: 'font-medium',
  pending: '',
}

/** Tells screen readers the state, which others see by the marks. */
const spokenStates = { done: true, current: 'mixed', pending: false } as const

interface Props {
  item: TodoItem
  variant?: 'default' | 'dock'
}

/** A step of the agent's plan, in the conversation or in the dock above it. */
export function TodoItemRow({ item, variant = 'default' }: Props) {
  const { text, state } = item
  const box = {
    role: 'checkbox',
    'aria-checked': spokenStates[state],
    // Only the agent ticks its steps.
    'aria-disabled': true,
  }
  if (variant === 'dock') {
    return (
      <div
        {...box}
        className={cn(
          'flex items-center gap-2 py-1 pl-2.5 text-[12.5px]',
          state === 'current' && 'border-background-info border-l-2 pl-2',
        )}
      >
        <DockMark state={state} />
        <span className={cn(textLooks[state], state === 'pending' && 'text-text-secondary')}>
          {text}
        </span>
      </div>
    )
  }
  const [Mark, color] = panelMarks[state]
  return (
    <div {...box} className="flex items-start gap-2 py-1 text-sm">
      <Mark className={cn('mt-0.5 size-4 shrink-0', color)} />
      <span className={cn('min-w-0 break-words', textLooks[state])}>{text}</span>
    </div>
  )
}
