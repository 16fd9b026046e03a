import { substituteRecipeParams } from '../../../core/recipes/substituteRecipeParams'
import { cut } from '../../../core/shorten'
import { playOnce } from '../../../ui/playOnce'
import { MarkdownContent } from '../../markdown/MarkdownContent'

const messageMark = /^message:/i
const cardLength = 60

interface Props {
  /** Sends a text as the user's next message. */
  append: (text: string) => void
  activities?: readonly string[]
  parameterValues: Record<string, string>
}

/** Introduction and suggested prompts of a recipe. */
export function RecipeActivities({ append, activities = [], parameterValues }: Props) {
  if (activities.length === 0) return null
  const message = activities.find((activity) => messageMark.test(activity))
  const suggestions = activities
    .filter((activity) => activity !== message)
    .map((activity) => substituteRecipeParams(activity, parameterValues))
  return (
    <section {...playOnce} className="flex animate-[fade-in_500ms_ease-out] flex-col gap-4 py-6">
      <span aria-hidden="true" className="text-2xl text-text-secondary">
        ✻
      </span>
      {message && (
        <div className="rounded-xl border border-border-primary px-4 py-3">
          <MarkdownContent
            content={substituteRecipeParams(
              message.replace(messageMark, '').trim(),
              parameterValues,
            )}
          />
        </div>
      )}
      {suggestions.length > 0 && (
        <div className="flex flex-wrap gap-2">
          {suggestions.map((text, index) => (
            <button
              key={index}
              type="button"
              title={text.length > cardLength ? text : undefined}
              onClick={() => append(text)}
              className="cursor-pointer rounded-xl border border-border-primary px-4 py-2.5 text-left text-sm transition-colors hover:bg-background-secondary"
            >
              {text.length > cardLength ? `${cut(text, cardLength)}...` : text}
            </button>
          ))}
        </div>
      )}
    </section>
  )
}
