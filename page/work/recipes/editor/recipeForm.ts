/*
 * Converts a stored recipe into values for the editor's form, and the form back into a recipe to
 * save. The first direction replaces missing texts and lists with empty ones. The second starts
 * from the edited recipe, overwrites what the form controls, and turns most empty values into
 * undefined so that JSON leaves them out. Pass the same recipe to both directions, or fields that
 * the form doesn't show are lost.
 */
import type { RecipeExtension } from '../../../../protocol/records/recipeExtensions'
import type {
  Recipe,
  RecipeDraft,
  RecipeParameter,
  SubRecipe,
} from '../../../../protocol/records/recipes'
import { isFilled } from '../../../core/isFilled'

/** Content of the recipe editor's form. */
export interface RecipeFormState {
  title: string
  description: string
  instructions: string
  prompt: string
  activities: readonly string[]
  parameters: readonly RecipeParameter[]
  jsonSchema: string
  provider?: string
  model?: string
  extensions?: readonly RecipeExtension[]
  subRecipes: readonly SubRecipe[]
}

export interface RecipeForm {
  values: RecipeFormState
  /** Pass a function to work on the latest values, including changes that aren't rendered yet. */
  change: (
    change: Partial<RecipeFormState> | ((values: RecipeFormState) => Partial<RecipeFormState>),
  ) => void
}

export function recipeToFormState(recipe?: Recipe): RecipeFormState {
  // Turns null into undefined, so both give an empty text below.
  const schema = recipe?.response?.json_schema ?? undefined
  return {
    title: recipe?.title ?? '',
    description: recipe?.description ?? '',
    instructions: recipe?.instructions ?? '',
    prompt: recipe?.prompt ?? '',
    activities: recipe?.activities ?? [],
    parameters: recipe?.parameters ?? [],
    jsonSchema: schema === undefined ? '' : JSON.stringify(schema, null, 2),
    provider: recipe?.settings?.qem_provider ?? undefined,
    model: recipe?.settings?.qem_model ?? undefined,
    extensions: recipe?.extensions ?? undefined,
    subRecipes: recipe?.sub_recipes ?? [],
  }
}

export const isFormComplete = ({ title, description, instructions, prompt }: RecipeFormState) =>
  isFilled(title) && isFilled(description) && (isFilled(instructions) || isFilled(prompt))

/** Builds a recipe from the form. Keeps fields of the edited recipe that the form doesn't show. */
export function buildRecipeFromForm(form: RecipeFormState, edited?: Recipe): RecipeDraft {
  // The spread must come first, so that form values win. An undefined value also hides the stored
  // one: clearing the prompt removes it.
  return {
    ...edited,
    title: form.title,
    description: form.description,
    instructions: form.instructions,
    prompt: form.prompt || undefined,
    activities: [...form.activities],
    parameters: form.parameters.map((parameter) => buildParameter(parameter, edited)),
    response: buildResponse(form, edited),
    sub_recipes: listOrNone(form.subRecipes.map(buildSubRecipe)),
    extensions: listOrNone(form.extensions?.map(buildExtension)),
    settings: buildSettings(form, edited),
  }
}

/** Returns undefined for a record without any values. */
function recordOrNone<Kind extends object>(record: Kind): Kind | undefined {
  // Values such as 0, false and '' count as present, so a lone temperature of 0 keeps the
  // settings.
  return Object.values(record).some((value) => value !== undefined && value !== null)
    ? record
    : undefined
}

const listOrNone = <Item>(list?: Item[]) => (list?.length ? list : undefined)

/** The form shows only the defaults of optional parameters. The others keep the stored one. */
function findDefault({ key, requirement, default: shown }: RecipeParameter, edited?: Recipe) {
  if (requirement === 'optional') return shown
  const stored = edited?.parameters?.find((parameter) => parameter.key === key)
  // A parameter changed from optional to required loses its default, while one that was already
  // required keeps it.
  return stored?.requirement === requirement ? stored.default : undefined
}

function buildParameter(parameter: RecipeParameter, edited?: Recipe): RecipeParameter {
  const { input_type, options } = parameter
  return {
    ...parameter,
    default: findDefault(parameter, edited) || undefined,
    options: input_type === 'select' ? options?.filter(isFilled) : undefined,
  }
}

const buildSubRecipe = (subRecipe: SubRecipe): SubRecipe => ({
  ...subRecipe,
  description: subRecipe.description || undefined,
  values: Object.keys(subRecipe.values ?? {}).length > 0 ? subRecipe.values : undefined,
})

/**
 * The parameter pattern makes a shallow copy, so the deletions don't alter the form's own object.
 */
function buildExtension({ ...extension }: RecipeExtension & { enabled?: boolean }) {
  delete extension.enabled
  if (!extension.available_tools?.length) delete extension.available_tools
  return extension
}

/**
 * Filled text must be valid JSON, since JSON.parse throws otherwise. Other response fields survive
 * clearing the schema.
 */
function buildResponse({ jsonSchema }: RecipeFormState, edited?: Recipe) {
  return recordOrNone({
    ...edited?.response,
    json_schema: isFilled(jsonSchema) ? JSON.parse(jsonSchema) : undefined,
  })
}

/**
 * Stored settings such as temperature stay. When nothing has a value, the settings are omitted
 * entirely.
 */
const buildSettings = ({ provider, model }: RecipeFormState, edited?: Recipe) =>
  recordOrNone({
    ...edited?.settings,
    qem_provider: provider || undefined,
    qem_model: model || undefined,
  })
