import type { ListedModel, ProviderModelListing } from '../context/listProviderModels'

export interface ModelOption {
  value: string
  label: string
  reasoning?: boolean
}

/** The option by which people come to type a model's name. */
export const customOption = 'custom'

const toOption = ({ name, reasoning }: ListedModel): ModelOption => ({
  value: name,
  label: name,
  reasoning,
})

/** Providers of the user's own list what the user has entered; all others may have more. */
export function toModelOptions(
  { provider, models }: Pick<ProviderModelListing, 'provider' | 'models'>,
  customLabel: string,
): ModelOption[] {
  const options = (models ?? []).map(toOption)
  if (models && provider.provider_type !== 'Custom')
    options.push({ value: customOption, label: customLabel })
  return options
}

/** What matches a search, else the offer to use the searched name itself. */
export function searchModelOptions(
  options: readonly ModelOption[],
  search: string,
): readonly ModelOption[] {
  const text = search.trim()
  if (!text) return options
  const found = options.filter(
    ({ value }) => value !== customOption && value.toLowerCase().includes(text.toLowerCase()),
  )
  return found.length > 0 ? found : [{ value: text, label: `Use: "${text}"` }]
}

/** Models that serve well without a word from the user, the best first. */
const defaultModelPatterns = [
  /claude-sonnet-4/i,
  /claude-4/i,
  /gpt-4o(?!-mini)/i,
  /claude-3-5-sonnet/i,
  /claude-3\.5-sonnet/i,
  /gpt-4-turbo/i,
  /gpt-4(?!-|o)/i,
  /claude-3-opus/i,
  /claude-3-sonnet/i,
  /gemini-pro/i,
  /llama-3/i,
  /gpt-4o-mini/i,
  /claude-3-haiku/i,
  /gemini/i,
]

export function pickDefaultModel(options: readonly { value: string }[]): string | undefined {
  const models = options
    .map(({ value }) => value)
    .filter((value) => value !== customOption && !value.startsWith('__'))
  for (const pattern of defaultModelPatterns) {
    const match = models.find((model) => pattern.test(model))
    if (match) return match
  }
  return models[0]
}
