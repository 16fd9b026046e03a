/** The ways to talk to a model service, as the backend names them. */
export const customProviderEngines = [
  'openai_compatible',
  'anthropic_compatible',
  'ollama_compatible',
] as const
export type CustomProviderEngine = (typeof customProviderEngines)[number]

/** Takes the name of an engine or of an API format; most services speak OpenAI's. */
export function normalizeProviderEngine(text: string): CustomProviderEngine {
  const name = text.trim().toLowerCase()
  const isMeant = (engine: string) => engine === name || engine === `${name}_compatible`
  return customProviderEngines.find(isMeant) ?? 'openai_compatible'
}
