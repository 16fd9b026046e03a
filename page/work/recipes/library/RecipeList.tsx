import { BookOpen, CircleAlert, SearchX } from 'lucide-react'
import { useDeferredValue } from 'react'
import { useIntl } from 'react-intl'
import type { SavedRecipe } from '../../../../protocol/records/recipes'
import { Button, buttonVariants } from '../../../ui/Button'
import { Card } from '../../../ui/Card'
import { EmptyState } from '../../../ui/EmptyState'
import { Skeleton } from '../../../ui/Skeleton'
import { recipesGuide } from '../recipesGuide'
import { recipesViewMessages as messages } from './messages'
import { RecipeCard } from './RecipeCard'
import type { OnRecipeAction } from './RecipeCardButtons'
import { searchRecipes } from './searchRecipes'

interface Props {
  /** Undefined while loading. */
  recipes?: readonly SavedRecipe[]
  error?: string
  searchTerm: string
  startingId?: string
  onAction: OnRecipeAction
  onRetry: () => void
}

/** Recipes that match the search, or a message when there are none. */
export function RecipeList(props: Props) {
  const { recipes, error, searchTerm, startingId, onAction, onRetry } = props
  const { formatMessage } = useIntl()
  if (error !== undefined)
    return (
      <EmptyState
        title={formatMessage(messages.errorLoadingRecipes)}
        text={error}
        icon={<CircleAlert />}
      >
        <Button onClick={onRetry}>{formatMessage(messages.tryAgain)}</Button>
      </EmptyState>
    )
  if (!recipes) return <ListSkeleton />
  if (recipes.length === 0)
    return (
      <EmptyState
        icon={<BookOpen />}
        title={formatMessage(messages.noSavedRecipes)}
        text={formatMessage(messages.noSavedRecipesDescription)}
      >
        <a
          href={recipesGuide}
          target="_blank"
          rel="noopener noreferrer"
          className={buttonVariants({ variant: 'link' })}
        >
          {formatMessage(messages.browseRecipes)}
        </a>
      </EmptyState>
    )
  const found = searchRecipes(recipes, searchTerm)
  if (found.length === 0)
    return (
      <EmptyState
        title={formatMessage(messages.noMatchingRecipes)}
        text={formatMessage(messages.adjustSearchTerms)}
        icon={<SearchX />}
      />
    )
  return <Cards entries={found} startingId={startingId} onAction={onAction} />
}

/** Number of cards in the first render, more than fit on a screen. */
const initialCardCount = 20

interface CardsProps extends Pick<Props, 'startingId' | 'onAction'> {
  entries: readonly SavedRecipe[]
}

/** Renders the first cards at once and the others in the background. */
function Cards({ entries, startingId, onAction }: CardsProps) {
  const shown = useDeferredValue(entries, entries.slice(0, initialCardCount))
  return (
    <div className="flex animate-[fade-in_300ms_ease-out] flex-col gap-3">
      {shown.map((entry) => (
        <RecipeCard
          key={entry.id}
          entry={entry}
          isStarting={entry.id === startingId}
          onAction={onAction}
        />
      ))}
    </div>
  )
}

const ListSkeleton = () => (
  <div aria-hidden className="flex flex-col gap-3">
    <Skeleton className="h-5 w-40" />
    {[0, 1, 2].map((card) => (
      <Card key={card} className="flex-row items-center justify-between gap-6 px-4">
        <div className="flex flex-1 flex-col gap-2.5">
          <Skeleton className="h-5 w-1/3" />
          <Skeleton className="h-4 w-2/3" />
          <Skeleton className="h-3 w-24" />
        </div>
        <div className="flex gap-1.5">
          {[0, 1, 2, 3, 4].map((button) => (
            <Skeleton key={button} className="size-8" />
          ))}
        </div>
      </Card>
    ))}
  </div>
)
