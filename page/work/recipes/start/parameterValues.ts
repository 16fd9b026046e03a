/*
 * Decides which texts a recipe's parameter form starts with, and whether a text may be submitted.
 * Both jobs share one check per input type: a starting value that fails it is dropped, while a
 * failing value in the form becomes a translated message.
 */
import type { IntlShape } from 'react-intl'
import type { RecipeParameter } from '../../../../protocol/records/recipes'
import { valueRequired } from '../../../ui/messages'
import { parameterInputModalMessages } from './messages'

/** Input of the parameter form, by parameter key. */
type ParameterValues = ReadonlyMap<string, string>

/**
 * Number() alone would also take '' and '0x10'. Here '-.5e3' passes, while '+1', '1.' and '0x10'
 * don't.
 */
const numberPattern = /^-?(\d+(\.\d+)?|\.\d+)(e[+-]?\d+)?$/i

function isValidParameterValue({ input_type, options }: RecipeParameter, value: string): boolean {
  switch (input_type) {
    case 'select':
      return options?.includes(value) ?? true
    case 'boolean':
      return value === 'true' || value === 'false'
    case 'number':
      // '1e999' matches the pattern but converts to Infinity, so the second test rejects it.
      return numberPattern.test(value) && Number.isFinite(Number(value))
    default:
      return true
  }
}

/** Initial values of the form. Files are never preset: only the user may choose them. */
export function getInitialValues(
  parameters: readonly RecipeParameter[],
  given: Readonly<Record<string, string>>,
): ParameterValues {
  const values = new Map<string, string>()
  for (const parameter of parameters) {
    const { key, input_type, requirement, default: defaultValue } = parameter
    if (input_type === 'file') continue
    const candidates = [
      Object.hasOwn(given, key) ? given[key] : undefined,
      requirement === 'optional' ? defaultValue : undefined,
    ]
    // The given value comes first, so a default is used only when that is absent or invalid: for
    // an optional number, 'abc' with the default '5' gives '5'.
    const value = candidates.find((text) => text != null && isValidParameterValue(parameter, text))
    if (value != null) values.set(key, value)
  }
  return values
}

export const labelOf = ({ description, key }: RecipeParameter) => description || key

/** Returns the validation error for a value, or undefined when it is valid. */
export function findFault(
  parameter: RecipeParameter,
  value: string | undefined,
  { formatMessage }: IntlShape,
): string | undefined {
  const name = labelOf(parameter)
  const isRequired = parameter.requirement !== 'optional'
  // Input of nothing but spaces counts as missing.
  if (isRequired && !value?.trim()) return formatMessage(valueRequired, { paramName: name })
  const effectiveValue = value ?? parameter.default
  if (effectiveValue == null || isValidParameterValue(parameter, effectiveValue)) return undefined
  return formatMessage(parameterInputModalMessages.invalidValue, { name })
}
