import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import type { SavedRecipe } from '../../../../protocol/records/recipes'
import { listRecipes } from '../../../core/recipes/recipes'
import { ErrorText } from '../../../ui/ErrorText'
import { StyledSelect } from '../../../ui/StyledSelect'
import { scheduleModalMessages as messages } from './messages'

interface Props {
  chosen?: SavedRecipe
  onChoose: (recipe: SavedRecipe) => void
}

/** Lists the saved recipes to choose from. Loads them on mount. */
export function SavedRecipePicker({ chosen, onChoose }: Props) {
  const { formatMessage } = useIntl()
  const [recipes, setRecipes] = useState<SavedRecipe[]>()
  const [hasFailed, setHasFailed] = useState(false)

  useEffect(() => {
    listRecipes().then(setRecipes, () => setHasFailed(true))
  }, [])

  function labelOf({ id, recipe, schedule_cron }: SavedRecipe) {
    const title = recipe.title || id
    return schedule_cron ? formatMessage(messages.alreadyScheduledOption, { title }) : title
  }

  if (hasFailed) return <ErrorText>{formatMessage(messages.failedLoadRecipes)}</ErrorText>
  if (!recipes?.length)
    return (
      <p role="status" className="text-text-quiet">
        {formatMessage(recipes ? messages.noSavedRecipes : messages.loadingRecipes)}
      </p>
    )
  return (
    <StyledSelect
      aria-label={formatMessage(messages.savedRecipes)}
      placeholder={formatMessage(messages.selectRecipePlaceholder)}
      options={recipes}
      getOptionValue={({ id }) => id}
      getOptionLabel={labelOf}
      value={chosen ?? null}
      onChange={(recipe) => recipe && onChoose(recipe)}
      blurInputOnSelect={false}
    />
  )
}
