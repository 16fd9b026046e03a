/*
 * Loads the saved recipes when the page appears and deletes them on request. Loading and deletion
 * report failures through the same error state, so the page has one place to show them.
 */
import { useEffect } from 'react'
import { useIntl } from 'react-intl'
import type { SavedRecipe } from '../../../../protocol/records/recipes'
import { getErrorMessage } from '../../../core/errors'
import { useLoaded } from '../../../core/hooks/useLoaded'
import { deleteRecipe, listRecipes } from '../../../core/recipes/recipes'
import { showSuccessToast } from '../../../ui/toasts/showToast'
import { confirmDeletion } from './confirmDeletion'
import { recipesViewMessages as messages } from './messages'

/** The saved recipes, with their loading state. */
export function useRecipeLibrary() {
  const intl = useIntl()
  // Takes setError out of the rest, so callers can read the error but not set it.
  const { value: recipes, setError, ...list } = useLoaded(listRecipes)
  // The void keeps the promise from being returned to React, which accepts only a cleanup function
  // from an effect.
  useEffect(() => void list.load(), [list.load])

  /** Deletes a recipe after a confirmation. Returns whether it was deleted. */
  async function remove({ id, recipe: { title } }: SavedRecipe): Promise<boolean> {
    try {
      // Declining changes nothing, neither the list nor the error.
      if (!(await confirmDeletion(title, intl))) return false
      await deleteRecipe(id)
      // Awaited before returning, so the caller can move focus once the list has been reloaded.
      await list.load()
      showSuccessToast({ title, msg: intl.formatMessage(messages.recipeDeletedSuccess) })
      return true
    } catch (error) {
      // Failures end up here instead of being thrown, so callers only need to look at the returned
      // boolean.
      setError(getErrorMessage(error))
      return false
    }
  }

  return { recipes, ...list, remove }
}
