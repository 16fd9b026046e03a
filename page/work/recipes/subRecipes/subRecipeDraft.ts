import type { SubRecipe } from '../../../../protocol/records/recipes'

/** Form fields that both sub-recipe dialogs share. */
export interface SubRecipeDraft {
  name: string
  description: string
  isSequential: boolean
  values: Readonly<Record<string, string>>
}

/** Required fields for a recipe file that exists already. */
export const requiredForExisting = ['name', 'path'] as const

/** Required fields for a sub-recipe whose recipe is created with it. */
export const requiredForNew = ['name', 'title', 'recipeDescription', 'instructions'] as const

export const toDraft = (subRecipe?: SubRecipe): SubRecipeDraft => ({
  name: subRecipe?.name ?? '',
  description: subRecipe?.description ?? '',
  isSequential: subRecipe?.sequential_when_repeated ?? false,
  values: subRecipe?.values ?? {},
})

export const toSubRecipe = (draft: SubRecipeDraft, path: string): SubRecipe => ({
  name: draft.name.trim(),
  path,
  description: draft.description.trim() || undefined,
  sequential_when_repeated: draft.isSequential,
  values: Object.keys(draft.values).length > 0 ? { ...draft.values } : undefined,
})
