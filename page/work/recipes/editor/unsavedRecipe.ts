import type { RefObject } from 'react'
import type { Recipe } from '../../../../protocol/records/recipes'
import { createStore } from '../../../core/store'
import type { RecipeFormState } from './recipeForm'

interface OpenRecipe {
  /** Undefined for a new recipe. */
  saved?: { id: string; recipe: Recipe }
  /** Current content of the form. */
  draft: RefObject<RecipeFormState | null>
}

/**
 * The recipe that is open in the editor. Kept outside the page, so that unsaved input survives when
 * a notification or the quick launcher opens another screen.
 */
export const unsavedRecipe = createStore<{ open?: OpenRecipe }>({})

export const openRecipeEditor = (saved?: OpenRecipe['saved']): void =>
  unsavedRecipe.set({ open: { saved, draft: { current: null } } })

/** Closes this editor only: another recipe may have been opened during a slow save. */
export function closeRecipeEditor(closed?: OpenRecipe): void {
  if (unsavedRecipe.get().open === closed) unsavedRecipe.set({ open: undefined })
}
