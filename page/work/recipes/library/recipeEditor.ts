import type { RefObject } from 'react'
import type { Recipe } from '../../../../protocol/records/recipes'
import { createStore } from '../../../core/store'
import type { RecipeFormState } from '../editor/recipeForm'

interface OpenRecipe {
  /** Missing for a new recipe. */
  saved?: { id: string; recipe: Recipe }
  /** What its fields hold by now. */
  draft: RefObject<RecipeFormState | null>
}

/**
 * The recipe that is being written. It outlives the recipes page, since a question from the quick
 * launcher or a notification can lead the window to another screen at any time.
 */
export const recipeEditor = createStore<{ open?: OpenRecipe }>({})

export const openRecipeEditor = (saved?: OpenRecipe['saved']): void =>
  recipeEditor.set({ open: { saved, draft: { current: null } } })

/** A recipe that took long to save may have made room for another one. */
export function closeRecipeEditor(closed?: OpenRecipe): void {
  if (recipeEditor.get().open === closed) recipeEditor.set({ open: undefined })
}
