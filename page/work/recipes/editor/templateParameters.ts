import type { IntlShape } from 'react-intl'
import type { RecipeParameter } from '../../../../protocol/records/recipes'
import { recipeFormFieldsMessages as messages } from './messages'

/** Texts of a recipe that can contain `{{name}}` placeholders for parameters. */
export interface TemplateTexts {
  instructions: string
  prompt: string
  activities: readonly string[]
}

const listTexts = ({ instructions, prompt, activities }: TemplateTexts) => [
  instructions,
  prompt,
  ...activities,
]

/** A parameter as it is until the user edits it. */
export const createTemplateParameter = (
  key: string,
  { formatMessage }: IntlShape,
): RecipeParameter => ({
  key,
  description: formatMessage(messages.enterValueFor, { key }),
  input_type: 'string',
  requirement: 'required',
})

/** Unique placeholder names, in order of appearance. */
export function extractTemplateVariables(text: string): string[] {
  const inner = [...text.matchAll(/\{\{(.*?)\}\}/g)].map(([, name = '']) => name.trim())
  return [...new Set(inner)].filter((name) => /^[a-zA-Z_][a-zA-Z0-9_]*$/.test(name))
}

const escapeForPattern = (text: string) => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')

export function isParameterUsed(key: string, texts: TemplateTexts): boolean {
  const use = new RegExp(`\\{\\{\\s*${escapeForPattern(key)}\\s*\\}\\}`)
  return listTexts(texts).some((text) => use.test(text))
}

/**
 * Adds a parameter for each new placeholder. Unused parameters stay, so that their settings aren't
 * lost. Returns the same list when there is nothing to add.
 */
export function syncTemplateParameters(
  texts: TemplateTexts,
  parameters: readonly RecipeParameter[],
  create: (key: string) => RecipeParameter,
): readonly RecipeParameter[] {
  const names = [...new Set(listTexts(texts).flatMap(extractTemplateVariables))]
  const known = new Map([...parameters].reverse().map((parameter) => [parameter.key, parameter]))
  if (names.every((name) => known.has(name))) return parameters
  return [
    ...names.map((name) => known.get(name) ?? create(name)),
    ...parameters.filter(({ key }) => key.trim() && !names.includes(key)),
  ]
}
