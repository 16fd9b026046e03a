import { z } from 'zod'
import { method, noParams, nothing } from '../method'
import { recipe, savedRecipe } from '../records/recipes'

const oneRecipe = z.object({ recipe })
/** The `config` parameter of a recipe link, not the whole link. Only the backend decodes it. */
const deeplink = z.object({ deeplink: z.string() })
const saved = z.object({ id: z.string() })
/** Without recipes that this version can't read, such as one with an extension of a newer kind. */
const readableRecipes = z
  .array(savedRecipe.extend({ recipe: recipe.nullable().catch(null) }))
  .transform((list) => list.flatMap(({ recipe, ...rest }) => (recipe ? [{ ...rest, recipe }] : [])))

export const recipeMethods = {
  recipesEncode: method('recipes/encode', oneRecipe, deeplink),
  recipesDecode: method('recipes/decode', deeplink, oneRecipe),
  recipesScan: method('recipes/scan', oneRecipe, z.object({ has_security_warnings: z.boolean() })),
  recipesList: method('recipes/list', noParams, z.object({ recipes: readableRecipes })),
  recipesDelete: method('recipes/delete', saved, nothing),
  /** Null removes the schedule. */
  recipesSchedule: method(
    'recipes/schedule',
    saved.extend({ cron_schedule: z.string().nullish() }),
    nothing,
  ),
  /** Null removes the command. */
  recipesSlashCommand: method(
    'recipes/slash-command',
    saved.extend({ slash_command: z.string().nullish() }),
    nothing,
  ),
  /** Without an id, saves a new recipe. */
  recipesSave: method(
    'recipes/save',
    oneRecipe.extend({ id: z.string().nullish() }),
    z.object({ id: z.string(), file_name: z.string(), file_path: z.string() }),
  ),
  recipesParse: method('recipes/parse', z.object({ content: z.string() }), oneRecipe),
  recipesToYaml: method('recipes/to-yaml', oneRecipe, z.object({ yaml: z.string() })),
}
