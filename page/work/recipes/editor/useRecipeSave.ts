import { useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import type { Recipe, RecipeDraft } from '../../../../protocol/records/recipes'
import { getErrorMessage } from '../../../core/errors'
import { listRecipes, saveRecipe } from '../../../core/recipes/recipes'
import { changedMeanwhile } from '../../../ui/messages'
import { showErrorToast, showSuccessToast } from '../../../ui/toasts/showToast'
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
 * Saves a recipe, one at a time. A failure leaves the caller as it is. `edited` is the saved recipe
 * that the editor began with.
 */
export function useRecipeSave(
  recipeId: string | undefined,
  edited: Recipe | undefined,
  onSaved: () => void,
) {
  const { formatMessage } = useIntl()
  const [isSaving, setIsSaving] = useState(false)
  /** The recipe as the user knows it. Whoever saves again after a refusal replaces what is there. */
  const known = useRef(edited)

  async function refuseIfChanged() {
    if (!recipeId) return
    const stored = (await listRecipes()).find(({ id }) => id === recipeId)?.recipe
    if (!stored || JSON.stringify(stored) === JSON.stringify(known.current)) return
    known.current = stored
    throw new Error(formatMessage(changedMeanwhile))
  }

  async function save(recipe: RecipeDraft, way: keyof typeof outcomes) {
    const { success, failure, failureMsg, log } = outcomes[way]
    setIsSaving(true)
    try {
      await refuseIfChanged()
      const saved = await saveRecipe(recipe, recipeId)
      onSaved()
      if (way === 'saveAndRun') hostBridge.createChatWindow({ recipeId: saved.id })
      showSuccessToast({ title: recipe.title.trim(), msg: formatMessage(success) })
    } catch (error) {
      console.error(log, error)
      const reason = getErrorMessage(error, 'Unknown error')
      showErrorToast({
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
