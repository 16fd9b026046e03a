/** API formats that the backend supports, under its own names. */
export const customProviderEngines = [
  'openai_compatible',
  'anthropic_compatible',
  'ollama_compatible',
] as const
export type CustomProviderEngine = (typeof customProviderEngines)[number]

/**
 * Converts the name of an engine or API format. Unknown ones count as OpenAI's, the most common.
 */
export function normalizeProviderEngine(text: string): CustomProviderEngine {
  const name = text.trim().toLowerCase()
  const isMeant = (engine: string) => engine === name || engine === `${name}_compatible`
  return customProviderEngines.find(isMeant) ?? 'openai_compatible'
}
