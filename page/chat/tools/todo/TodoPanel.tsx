import { ListTodo } from 'lucide-react'
import { cn } from '../../../ui/cn'
import { TodoItemRow } from './TodoItemRow'
import { buildTodoPlan } from './todoPlan'

interface Props {
  content: string
  className?: string
}

/** The agent's plan as a card in the conversation. */
export function TodoPanel({ content, className }: Props) {
  const plan = buildTodoPlan(content)
  if (!plan) return null
  return (
    <section
      data-todo-panel
      className={cn('w-full rounded-lg border border-border-primary px-3 py-2 text-sm', className)}
    >
      <header className="flex items-center gap-2 pb-1 font-medium">
        <ListTodo className="size-4 shrink-0 text-text-secondary" />
        <span className="truncate">{plan.title || 'Todo'}</span>
        <span className="ml-auto text-text-secondary tabular-nums">
          {plan.doneCount}/{plan.totalCount}
        </span>
      </header>
      {plan.items.map((item, index) => (
        <TodoItemRow key={index} item={item} />
      ))}
    </section>
  )
}
