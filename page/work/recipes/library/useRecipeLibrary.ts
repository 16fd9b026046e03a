import { useEffect, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import type { SavedRecipe } from '../../../../protocol/records/recipes'
import { getErrorMessage } from '../../../core/errors'
import { deleteRecipe, listRecipes } from '../../../core/recipes/recipes'
import { showSuccessToast } from '../../../ui/toasts/showToast'
import { recipesViewMessages as messages } from './messages'

export interface RecipeLibrary {
  /** Undefined until they are known. While they are loaded again, the old ones stay. */
  recipes?: readonly SavedRecipe[]
  /** Why the last load or deletion failed. */
  error?: string
}

/** The recipes as the backend lists them, and the changes that can fail as a whole. */
export function useRecipeLibrary() {
  const { formatMessage } = useIntl()
  const [state, setState] = useState<RecipeLibrary>({})
  const newest = useRef<Promise<unknown>>(undefined)

  function fail(log: string, error: unknown, fallback: string) {
    console.error(log, error)
    setState((now) => ({ ...now, error: getErrorMessage(error, fallback) }))
  }

  async function load() {
    const request = listRecipes()
    newest.current = request
    setState(({ recipes }) => ({ recipes }))
    try {
      const recipes = await request
      if (newest.current === request) setState({ recipes })
    } catch (error) {
      if (newest.current === request)
        fail('Failed to load saved recipes:', error, 'Failed to load recipes')
    }
  }

  /** Asks first. Answers whether the recipe is gone. */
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
      await load()
      showSuccessToast({ title, msg: formatMessage(messages.recipeDeletedSuccess) })
      return true
    } catch (error) {
      fail('Failed to delete recipe:', error, 'Failed to delete recipe')
      return false
    }
  }

  useEffect(() => void load(), [])
  return { ...state, load, remove }
}
