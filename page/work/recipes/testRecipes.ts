/*
 * Simulates a recipe backend for tests with an in-memory map. `serveRecipes` fills the map and
 * then installs one handler per method name in `answers`, and those handlers close over the same
 * map. A recipe saved or deleted through a handler therefore shows up in the next `list`.
 */
import type { RecipeDraft, SavedRecipe } from '../../../protocol/records/recipes'
import type { createTestBackend } from '../../core/testBackend'

export const recipeMethod = (name: string) => `_qem/unstable/recipes/${name}`

export const recipe = { version: '1.0.0', title: 'Greeter', description: 'Greets', prompt: 'Hello' }

type Saved = Partial<Omit<SavedRecipe, 'recipe'>> & { recipe: RecipeDraft }

/** Simulates a backend with these recipes, whose titles are their ids. */
export function serveRecipes(
  { answers, received }: ReturnType<typeof createTestBackend>,
  recipes: Saved[] = [],
) {
  const library = new Map<unknown, Saved>()
  // Without an id the title is the key, so a second entry with the same title replaces the first.
  // The spread comes last, so fields given in `entry` win over these defaults.
  const save = (entry: Saved, id: unknown = entry.recipe.title) =>
    library.set(id, {
      id: String(id),
      file_path: `/recipes/${id}.yaml`,
      last_modified: '2026-01-31T12:00:00Z',
      ...entry,
    })
  for (const entry of recipes) save(entry)
  // Empties the array in place, so that other holders of it see the change too.
  received.length = 0
  Object.assign(answers, {
    [recipeMethod('list')]: () => ({ recipes: [...library.values()] }),
    [recipeMethod('save')]: ({ recipe, id }: { recipe: RecipeDraft; id?: string }) => {
      // A null id becomes undefined here, since only undefined makes `save` fall back to the
      // title.
      save({ recipe }, id ?? undefined)
      return { id: id ?? recipe.title, file_name: 'new.yaml', file_path: '/recipes/new.yaml' }
    },
    [recipeMethod('delete')]: ({ id }: { id: string }) => library.delete(id),
    [recipeMethod('encode')]: ({ recipe }: { recipe: RecipeDraft }) => ({
      deeplink: encodeURIComponent(JSON.stringify(recipe)),
    }),
    [recipeMethod('decode')]: ({ deeplink }: { deeplink: string }) => ({
      recipe: JSON.parse(decodeURIComponent(deeplink)),
    }),
    [recipeMethod('parse')]: ({ content }: { content: string }) => ({
      recipe: JSON.parse(content),
    }),
    [recipeMethod('schedule')]: () => ({}),
    [recipeMethod('slash-command')]: () => ({}),
  })
}
