import type { RecipeParameter } from '../../../protocol/records/recipes'

/** What is typed into a recipe's form, by the parameter's key. */
type ParameterValues = ReadonlyMap<string, string>

const numberForm = /^-?(\d+(\.\d+)?|\.\d+)(e[+-]?\d+)?$/i

function isValidParameterValue({ input_type, options }: RecipeParameter, value: string): boolean {
  switch (input_type) {
    case 'select':
      return options?.includes(value) ?? true
    case 'boolean':
      return value === 'true' || value === 'false'
    case 'number':
      return numberForm.test(value) && Number.isFinite(Number(value))
    default:
      return true
  }
}

/** What the form opens with. A file is always the user's own choice. */
export function firstValues(
  parameters: readonly RecipeParameter[],
  given: Readonly<Record<string, string>>,
): ParameterValues {
  const values = new Map<string, string>()
  for (const parameter of parameters) {
    const { key, input_type, requirement, default: usual } = parameter
    if (input_type === 'file') continue
    const candidates = [
      Object.hasOwn(given, key) ? given[key] : undefined,
      requirement === 'optional' ? usual : undefined,
    ]
    const value = candidates.find((text) => text != null && isValidParameterValue(parameter, text))
    if (value != null) values.set(key, value)
  }
  return values
}

export const labelOf = ({ description, key }: RecipeParameter) => description || key

/** What is wrong with a value, as the user reads it; undefined when the recipe can take it. */
export function findFault(parameter: RecipeParameter, value?: string): string | undefined {
  const isRequired = parameter.requirement !== 'optional'
  if (isRequired && !value?.trim()) return `${labelOf(parameter)} is required`
  const taken = value ?? parameter.default
  if (taken == null || isValidParameterValue(parameter, taken)) return undefined
  return `${labelOf(parameter)} has an invalid value`
}
