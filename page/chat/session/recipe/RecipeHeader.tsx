import { useIntl } from 'react-intl'
import { recipeHeaderMessages as messages } from '../messages'

export function RecipeHeader({ title }: { title: string }) {
  const { formatMessage } = useIntl()
  return (
    <div className="flex min-w-0 items-center gap-2 text-sm">
      <span className="size-2 shrink-0 rounded-full bg-background-success" />
      <span className="truncate">
        <span className="text-text-secondary">{formatMessage(messages.recipeLabel)}</span> {title}
      </span>
    </div>
  )
}
