/*
 * Filters the recipes by a search term, comparing case-folded text and keeping their order.
 */
import type { SavedRecipe } from '../../../../protocol/records/recipes'
import { foldCase } from '../../../ui/foldCase'

/** Finds recipes by their title, description or slash command. */
export function searchRecipes(recipes: readonly SavedRecipe[], searchTerm: string): SavedRecipe[] {
  // Folded once, outside the loop. A term that folds to an empty string keeps every recipe, since
  // any text includes it.
  const term = foldCase(searchTerm)
  // One matching field is enough, and a missing one is searched as empty text.
  return recipes.filter(({ recipe, slash_command }) =>
    [recipe.title, recipe.description, slash_command].some((text) =>
      foldCase(text ?? '').includes(term),
    ),
  )
}
