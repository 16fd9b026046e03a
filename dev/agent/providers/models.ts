/**
 * Keeps a fixed table of models for each provider and looks models up in it. A lookup takes the
 * provider id first and the model id second, because the same model id can stand under two
 * providers with different limits. Flags and costs are left out where they are not set, and the
 * provider listing turns missing flags into false.
 */
interface Model {
  id: string
  name: string
  contextLimit: number
  maxOutputTokens: number
  reasoning?: true
  recommended?: true
  /** Dollars per million tokens. */
  inputCost?: number
  /**
   * For gpt-4.1, 500,000 output tokens at 8 dollars per million cost 4 dollars.
   */
  outputCost?: number
}

/**
 * The keys have to equal the ids of the built-in providers. A mismatch shows up as an empty model
 * list, not as an error.
 */
const models: Record<string, Model[]> = {
  scripted: [
    {
      id: 'scripted',
      name: 'Scripted',
      contextLimit: 128_000,
      maxOutputTokens: 8192,
      recommended: true,
      inputCost: 1,
      outputCost: 5,
    },
    {
      id: 'scripted-reasoning',
      name: 'Scripted with thoughts',
      contextLimit: 200_000,
      maxOutputTokens: 32_000,
      reasoning: true,
      inputCost: 3,
      outputCost: 15,
    },
  ],
  openai: [
    {
      id: 'gpt-4.1',
      name: 'GPT-4.1',
      contextLimit: 1_047_576,
      maxOutputTokens: 32_768,
      recommended: true,
      inputCost: 2,
      outputCost: 8,
    },
    {
      id: 'o4-mini',
      name: 'o4-mini',
      contextLimit: 200_000,
      maxOutputTokens: 100_000,
      reasoning: true,
      inputCost: 1.1,
      outputCost: 4.4,
    },
  ],
  anthropic: [
    {
      id: 'claude-sonnet-4-5',
      name: 'Claude Sonnet 4.5',
      contextLimit: 200_000,
      maxOutputTokens: 64_000,
      reasoning: true,
      recommended: true,
      inputCost: 3,
      outputCost: 15,
    },
    {
      id: 'claude-haiku-4-5',
      name: 'Claude Haiku 4.5',
      contextLimit: 200_000,
      maxOutputTokens: 64_000,
      inputCost: 1,
      outputCost: 5,
    },
  ],
  custom_deepseek: [
    { id: 'deepseek-chat', name: 'DeepSeek Chat', contextLimit: 128_000, maxOutputTokens: 8192 },
  ],
  github_copilot: [
    { id: 'gpt-4.1', name: 'GPT-4.1', contextLimit: 128_000, maxOutputTokens: 16_384 },
  ],
  databricks: [
    {
      id: 'databricks-llama-4-maverick',
      name: 'Llama 4 Maverick',
      contextLimit: 128_000,
      maxOutputTokens: 8192,
    },
  ],
  ollama: [
    { id: 'qwen3', name: 'Qwen 3', contextLimit: 40_960, maxOutputTokens: 8192, recommended: true },
    { id: 'llama3.2', name: 'Llama 3.2', contextLimit: 131_072, maxOutputTokens: 8192 },
  ],
}

/**
 * Custom providers have no rows here; their models come from their own records.
 */
export const modelsOf = (providerId: string): Model[] => models[providerId] ?? []

/**
 * Under openai, gpt-4.1 has a context of 1,047,576 tokens; under github_copilot it has 128,000.
 */
export const findModel = (providerId: string, modelId: string): Model | undefined =>
  modelsOf(providerId).find((model) => model.id === modelId)
