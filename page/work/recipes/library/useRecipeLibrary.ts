import { useEffect } from 'react'
import { useIntl } from 'react-intl'
import type { SavedRecipe } from '../../../../protocol/records/recipes'
import { getErrorMessage } from '../../../core/errors'
import { deleteRecipe, listRecipes } from '../../../core/recipes/recipes'
import { useLoaded } from '../../../core/useLoaded'
import { showSuccessToast } from '../../../ui/toasts/showToast'
import { recipesViewMessages as messages } from './messages'

/** The saved recipes, with their loading state. */
export function useRecipeLibrary() {
  const { formatMessage } = useIntl()
  const { value: recipes, setError, ...list } = useLoaded(listRecipes)
  useEffect(() => void list.load(), [list.load])

  /** Deletes a recipe after a confirmation. Returns whether it was deleted. */
  async function remove({ id, recipe: { title } }: SavedRecipe): Promise<boolean> {
    try {
      const { response } = await hostBridge.showMessageBox({
        type: 'warning',
        buttons: [formatMessage(messages.cancel), 'Delete'],
        defaultId: 0,
        title: formatMessage(messages.deleteRecipeTitle),
        message: formatMessage(messages.deleteRecipeConfirm, { title }),
        detail: formatMessage(messages.deleteRecipeDetail),
      })
      if (response !== 1) return false
      await deleteRecipe(id)
      await list.load()
      showSuccessToast({ title, msg: formatMessage(messages.recipeDeletedSuccess) })
      return true
    } catch (error) {
      setError(getErrorMessage(error))
      return false
    }
  }

  return { recipes, ...list, remove }
}
