import type { SavedRecipe } from '../../../../protocol/records/recipes'

/** Finds recipes by their title, description or slash command. */
export function searchRecipes(recipes: readonly SavedRecipe[], searchTerm: string): SavedRecipe[] {
  const term = searchTerm.toLowerCase()
  return recipes.filter(({ recipe, slash_command }) =>
    [recipe.title, recipe.description, slash_command].some((text) =>
      text?.toLowerCase().includes(term),
    ),
  )
}
