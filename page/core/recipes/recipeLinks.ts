import type { Recipe, RecipeDraft } from '../../../protocol/records/recipes'
import { askBackend } from '../acp/askBackend'
import { stripEmptyExtensions } from './recipes'

export const recipeLinkStart = 'qem://recipe?config='

/** Windows drops links of more than some 2,000 characters when they are clicked. */
export const isTooLongForWindows = (link: string): boolean => link.length > 2000

/** Decodes the part of a recipe link behind its prefix. Only the backend can do that. */
export const decodeRecipe = (config: string): Promise<Recipe> =>
  askBackend('Failed to decode recipe', async (qem) => {
    return (await qem.recipesDecode_unstable({ deeplink: config })).recipe
  })

export const recipeToDeeplink = (recipe: RecipeDraft): Promise<string> =>
  askBackend('Failed to encode recipe', async (qem) => {
    const { deeplink } = await qem.recipesEncode_unstable({ recipe })
    // Some backends return the whole link, others only its end.
    return deeplink.startsWith(recipeLinkStart) ? deeplink : recipeLinkStart + deeplink
  })

async function readLink(link: string): Promise<Recipe> {
  if (!link.startsWith(recipeLinkStart))
    throw new Error(`Invalid deeplink format. Expected: ${recipeLinkStart}...`)
  const config = link.slice(recipeLinkStart.length)
  if (!config) throw new Error('No recipe configuration found in deeplink')
  const recipe = stripEmptyExtensions(await decodeRecipe(config))
  if (!recipe.title || !recipe.description)
    throw new Error('Recipe is missing required fields (title, description)')
  if (!recipe.instructions && !recipe.prompt)
    throw new Error('Recipe must have either instructions or prompt')
  return recipe
}

/** Null for a text that isn't a usable recipe link; the reason is logged. */
export async function parseRecipeDeeplink(text: string): Promise<Recipe | null> {
  try {
    return await readLink(text.trim())
  } catch (error) {
    console.error('Failed to parse deeplink:', error)
    return null
  }
}
