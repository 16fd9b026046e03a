import type { RecipeParameter } from '../../../../protocol/records/recipes'

/** The texts of a recipe in which `{{name}}` stands for a value that its user gives. */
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

/** The names in a text, each once and in the order in which they come. */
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
 * The parameters with one for each name in the texts. None is lost with its last use, since its
 * settings took work. The same list when nothing is new.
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
