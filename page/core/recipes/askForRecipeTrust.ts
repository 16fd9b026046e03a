/*
 * Finds a recipe by object, library id or link, and gets the user's consent unless the host
 * remembers it. A remembered recipe is neither scanned nor asked about. A refusal comes back as
 * false, or as an error for callers that can't go on.
 */
import type { Recipe } from '../../../protocol/records/recipes'
import { RecipeDeclinedError } from '../errors'
import { requestRecipeConsent } from './pendingRecipeQuestions'
import { decodeRecipe } from './recipeLinks'
import { listRecipes, scanRecipe } from './recipes'

interface RecipeSource {
  recipe?: Recipe
  recipeId?: string
  /** The `config` parameter of a recipe link. */
  recipeDeeplink?: string
}

async function findRecipe(source: RecipeSource): Promise<Recipe | undefined> {
  const { recipe, recipeId, recipeDeeplink } = source
  if (recipe) return recipe
  // An id takes precedence over a link, which isn't tried even if the id is unknown.
  if (!recipeId) return recipeDeeplink ? decodeRecipe(recipeDeeplink) : undefined
  const saved = (await listRecipes()).find(({ id }) => id === recipeId)
  if (!saved) throw new Error(`Recipe ${recipeId} was not found in the recipe library`)
  return saved.recipe
}

/** Asks the user to accept a recipe, unless the host remembers that they did before. */
export async function askForRecipeTrust(source: RecipeSource): Promise<boolean> {
  const recipe = await findRecipe(source)
  // Without a source there is nothing to ask about, which counts as accepted.
  if (!recipe || (await hostBridge.hasAcceptedRecipeBefore(recipe))) return true
  const { has_security_warnings: hasSecurityWarnings } = await scanRecipe(recipe)
  const isFromLink = source.recipeDeeplink !== undefined
  if (!(await requestRecipeConsent({ recipe, hasSecurityWarnings, isFromLink }))) return false
  // A refusal has returned before this, so it records nothing.
  await hostBridge.recordRecipeHash(recipe)
  return true
}

/** Throws unless the user accepts the recipe. */
export async function ensureRecipeTrusted(source: RecipeSource): Promise<void> {
  if (!(await askForRecipeTrust(source))) throw new RecipeDeclinedError()
}
