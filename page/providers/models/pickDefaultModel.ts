import { customOption } from './modelOptions'

/** Preselected models, best first. */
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
