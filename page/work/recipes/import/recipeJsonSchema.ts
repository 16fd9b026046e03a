import { z } from 'zod'
import { recipe } from '../../../../protocol/records/recipes'

const makeSchema = () => ({
  ...z.toJSONSchema(recipe, {
    target: 'draft-7',
    io: 'input',
    reused: 'inline',
    unrepresentable: 'any',
  }),
  title: 'Recipe',
  description:
    'A Recipe represents a reusable agent configuration with instructions, optional prompt, parameters, supported extensions, settings, and subrecipes.',
})

let schema: ReturnType<typeof makeSchema> | undefined

/** JSON schema of recipe files, for people who write them by hand. Created on first use. */
export function getRecipeJsonSchema() {
  schema ??= makeSchema()
  return schema
}
