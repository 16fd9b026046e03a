import type { RefObject } from 'react'
import { cn } from '../../../ui/cn'
import type { ToolProgress } from '../../tools/report/toolReport'
import { TodoDock } from '../../tools/todo/TodoDock'
import type { TodoPlan } from '../../tools/todo/todoPlan'
import { RecipeHeader } from '../recipe/RecipeHeader'

interface Props {
  ref: RefObject<HTMLElement | null>
  recipeTitle?: string
  plan?: TodoPlan
  isRunning: boolean
  progress?: ToolProgress
  onJumpToPlan: () => void
}

/** Sticky header with the recipe's title and the agent's plan. */
export function ConversationHeader(props: Props) {
  const { ref, recipeTitle, plan, isRunning, progress, onJumpToPlan } = props
  return (
    <header
      ref={ref}
      className={cn(
        'conversation-header sticky top-0 z-10 flex flex-col gap-2 bg-background-primary',
        (recipeTitle || plan) && 'pb-4',
      )}
    >
      {recipeTitle && <RecipeHeader title={recipeTitle} />}
      {plan && (
        <TodoDock
          plan={plan}
          isRunning={isRunning}
          activity={progress}
          onJumpToPlan={onJumpToPlan}
        />
      )}
    </header>
  )
}
