import { z } from 'zod'
import { count, openRecord, textMap } from '../kinds'
import { recipeExtension } from './recipeExtensions'

// People and other programs write recipes too, so unknown members survive loading and saving.

export const recipeParameter = openRecord({
  key: z.string(),
  input_type: z.enum(['string', 'number', 'boolean', 'date', 'file', 'select']),
  requirement: z.enum(['required', 'optional', 'user_prompt']),
  description: z.string(),
  default: z.string().nullish(),
  options: z.array(z.string()).nullish(),
})
export type RecipeParameter = z.output<typeof recipeParameter>

const subRecipe = openRecord({
  name: z.string(),
  path: z.string(),
  values: textMap.nullish(),
  sequential_when_repeated: z.boolean().default(false),
  description: z.string().nullish(),
})
export type SubRecipe = z.output<typeof subRecipe>

const recipeSettings = openRecord({
  qem_provider: z.string().nullish(),
  qem_model: z.string().nullish(),
  temperature: z.number().nullish(),
  max_turns: count.nullish(),
})
export type RecipeSettings = z.output<typeof recipeSettings>

const recipeAuthor = openRecord({
  contact: z.string().nullish(),
  metadata: z.string().nullish(),
})
export type RecipeAuthor = z.output<typeof recipeAuthor>

const recipeResponse = openRecord({ json_schema: z.unknown().optional() })
export type RecipeResponse = z.output<typeof recipeResponse>

const retryCheck = openRecord({ type: z.literal('shell'), command: z.string() })
export type RetryCheck = z.output<typeof retryCheck>

const recipeRetry = openRecord({
  max_retries: count,
  checks: z.array(retryCheck).default([]),
  on_failure: z.string().nullish(),
  timeout_seconds: count.nullish(),
  on_failure_timeout_seconds: count.nullish(),
})
export type RecipeRetry = z.output<typeof recipeRetry>

/** Screens derive a JSON Schema from this record, so every field must be expressible in one. */
export const recipe = openRecord({
  version: z.string().default('1.0.0'),
  title: z.string(),
  description: z.string(),
  instructions: z.string().nullish(),
  prompt: z.string().nullish(),
  extensions: z.array(recipeExtension).nullish(),
  settings: recipeSettings.nullish(),
  activities: z.array(z.string()).nullish(),
  author: recipeAuthor.nullish(),
  parameters: z.array(recipeParameter).nullish(),
  response: recipeResponse.nullish(),
  sub_recipes: z.array(subRecipe).nullish(),
  retry: recipeRetry.nullish(),
})
export type Recipe = z.output<typeof recipe>
/** A recipe to send: the backend fills in missing members, such as the version. */
export type RecipeDraft = z.input<typeof recipe>

export const savedRecipe = z.object({
  id: z.string(),
  recipe,
  file_path: z.string(),
  last_modified: z.string(),
  schedule_cron: z.string().nullish(),
  slash_command: z.string().nullish(),
})
export type SavedRecipe = z.output<typeof savedRecipe>
