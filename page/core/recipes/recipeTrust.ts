/*
 * Decides whether a recipe may run. It is looked up in the library or decoded from a link, and
 * unless the host knows it as accepted, it is scanned and the user is asked. A refusal or a failed
 * step rejects, so callers have to await the result before they start the recipe.
 */
import type { Recipe } from '../../../protocol/records/recipes'
import { RecipeDeclinedError } from '../errors'
import { requestRecipeConsent } from './recipeConsent'
import { decodeRecipe } from './recipeLinks'
import { listRecipes, scanRecipe } from './recipes'

interface RecipeSource {
  recipeId?: string
  /** The `config` of a recipe link. */
  recipeDeeplink?: string
}

async function findRecipe({ recipeId, recipeDeeplink }: RecipeSource): Promise<Recipe | undefined> {
  // An id wins over a link. With neither there is no recipe, and nothing to accept.
  if (!recipeId) return recipeDeeplink ? decodeRecipe(recipeDeeplink) : undefined
  const saved = (await listRecipes()).find(({ id }) => id === recipeId)
  if (!saved) throw new Error(`Recipe ${recipeId} was not found in the recipe library`)
  return saved.recipe
}

/** Lets a recipe run only once the user has accepted it; the host remembers that. */
export async function ensureRecipeTrusted(source: RecipeSource): Promise<void> {
  const recipe = await findRecipe(source)
  if (!recipe || (await hostBridge.hasAcceptedRecipeBefore(recipe))) return
  const { has_security_warnings: hasSecurityWarnings } = await scanRecipe(recipe)
  if (!(await requestRecipeConsent({ recipe, hasSecurityWarnings })))
    throw new RecipeDeclinedError()
  // Reached only after a yes, so a refused recipe is asked about again the next time.
  await hostBridge.recordRecipeHash(recipe)
}
