import type { Recipe, RecipeDraft, SavedRecipe } from '../../../protocol/records/recipes'
import { askBackend } from '../acp/askBackend'
import { createSharedRequests } from '../sharedRequests'

/**
 * Removes an empty list of extensions. Such a recipe would run without any, while one without the
 * list uses those of the user.
 */
export function stripEmptyExtensions<Kind extends RecipeDraft>(recipe: Kind): Kind {
  if (recipe.extensions?.length !== 0) return recipe
  const { extensions: _, ...rest } = recipe
  return rest as Kind
}

const lists = createSharedRequests<SavedRecipe[]>()

/** The recipes in the user's library. */
export const listRecipes = (): Promise<SavedRecipe[]> =>
  lists.join('', () =>
    askBackend('Failed to list recipes', async (qem) => {
      return (await qem.recipesList_unstable({})).recipes
    }),
  )

const changeLibrary: typeof askBackend = async (fallback, ask) => {
  const answer = await askBackend(fallback, ask)
  lists.forget()
  return answer
}

/** Replaces the recipe with this id in the library; without an id, adds a new one. */
export const saveRecipe = (recipe: RecipeDraft, id?: string | null) =>
  changeLibrary('Failed to save recipe', async (qem) => {
    const saved = await qem.recipesSave_unstable({ recipe: stripEmptyExtensions(recipe), id })
    return { id: saved.id, fileName: saved.file_name, filePath: saved.file_path }
  })

export const deleteRecipe = (id: string): Promise<void> =>
  changeLibrary('Failed to delete recipe', (qem) => qem.recipesDelete_unstable({ id }))

/** Null removes the schedule. */
export const scheduleRecipe = (id: string, cron_schedule: string | null): Promise<void> =>
  changeLibrary('Failed to schedule recipe', (qem) =>
    qem.recipesSchedule_unstable({ id, cron_schedule }),
  )

export const setRecipeSlashCommand = (id: string, slash_command: string | null): Promise<void> =>
  changeLibrary('Failed to set recipe slash command', (qem) =>
    qem.recipesSlashCommand_unstable({ id, slash_command }),
  )

/** Parses the content of a recipe file. */
export const parseRecipe = (content: string): Promise<Recipe> =>
  askBackend('Failed to parse recipe', async (qem) => {
    return stripEmptyExtensions((await qem.recipesParse_unstable({ content })).recipe)
  })

export const recipeToYaml = (recipe: Recipe): Promise<string> =>
  askBackend('Failed to convert recipe to YAML', async (qem) => {
    return (await qem.recipesToYaml_unstable({ recipe })).yaml
  })

/** Checks a recipe for hidden characters that the user wouldn't see. */
export const scanRecipe = (recipe: Recipe): Promise<{ has_security_warnings: boolean }> =>
  askBackend('Failed to scan recipe', (qem) => qem.recipesScan_unstable({ recipe }))
