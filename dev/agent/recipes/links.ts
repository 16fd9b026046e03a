import { type Recipe, recipe } from '../../../protocol/records/recipes'

/** Encodes a recipe as the `config` parameter of a recipe link. */
export const encodeRecipe = (recipe: Recipe): string =>
  Buffer.from(JSON.stringify(recipe)).toString('base64url')

export function decodeRecipe(value: string): Recipe {
  try {
    return recipe.parse(JSON.parse(Buffer.from(value, 'base64url').toString()))
  } catch {
    throw new Error('The link holds no recipe')
  }
}
