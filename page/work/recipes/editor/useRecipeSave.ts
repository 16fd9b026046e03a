import { useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import type { Recipe, RecipeDraft } from '../../../../protocol/records/recipes'
import { getErrorMessage } from '../../../core/errors'
import { listRecipes, saveRecipe } from '../../../core/recipes/recipes'
import { changedMeanwhile } from '../../../ui/messages'
import { describeMissingParameter } from '../../schedules/describeMissingParameter'
import { showSaveOutcome } from '../showSaveOutcome'
import { createEditRecipeMessages as messages } from './messages'

const outcomes = {
  save: {
    success: messages.recipeSavedMsg,
    failure: messages.saveFailed,
    failureMsg: messages.saveFailedMsg,
    log: 'Failed to save recipe:',
  },
  saveAndRun: {
    success: messages.recipeSavedAndLaunchedMsg,
    failure: messages.saveAndRunFailed,
    failureMsg: messages.saveAndRunFailedMsg,
    log: 'Failed to save and run recipe:',
  },
}

/**
 * Saves a recipe and shows the result. `edited` is the saved version that the editor started from,
 * used to detect changes made elsewhere.
 */
export function useRecipeSave(
  recipeId: string | undefined,
  edited: Recipe | undefined,
  onSaved: () => void,
) {
  const intl = useIntl()
  const { formatMessage } = intl
  const [isSaving, setIsSaving] = useState(false)
  /** Last stored version that the user knows of. A second save after a conflict overwrites it. */
  const knownVersion = useRef(edited)

  /**
   * Returns the id of the recipe to overwrite. Without one the recipe is new, or was deleted
   * meanwhile and has to be added again. Throws if it was changed meanwhile.
   */
  async function findOverwritten(recipe: RecipeDraft): Promise<string | undefined> {
    if (!recipeId) return undefined
    const entry = (await listRecipes()).find(({ id }) => id === recipeId)
    const missing = entry?.schedule_cron && describeMissingParameter(recipe, intl)
    if (missing) throw new Error(missing)
    const stored = entry?.recipe
    if (!stored || JSON.stringify(stored) === JSON.stringify(knownVersion.current)) return entry?.id
    knownVersion.current = stored
    throw new Error(formatMessage(changedMeanwhile))
  }

  async function save(recipe: RecipeDraft, mode: keyof typeof outcomes) {
    const { success, failure, failureMsg, log } = outcomes[mode]
    setIsSaving(true)
    try {
      const saved = await saveRecipe(recipe, await findOverwritten(recipe))
      onSaved()
      if (mode === 'saveAndRun') hostBridge.createChatWindow({ recipeId: saved.id })
      showSaveOutcome({ title: recipe.title.trim(), msg: formatMessage(success) })
    } catch (error) {
      console.error(log, error)
      const reason = getErrorMessage(error, 'Unknown error')
      showSaveOutcome({
        title: formatMessage(failure),
        msg: formatMessage(failureMsg, { error: reason }),
        traceback: reason,
      })
    } finally {
      setIsSaving(false)
    }
  }
  return { isSaving, save }
}
