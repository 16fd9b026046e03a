/*
 * Holds templates as plain data, one for each service, with the API format, address, key variable
 * and models that a custom provider can start from. The capabilities of the models are either one
 * shared object or a copy of it with some flags changed. A deprecated model stays in the list with
 * its flag set, as Gemma 2 9B does.
 */
import type { ProviderCatalogTemplate } from '../../../protocol/records/providerCatalog'

/**
 * Both Groq models use this very object, so changing it in place would affect both. In a copy, the
 * differences have to follow the spread, since later properties win.
 */
const capabilities = { toolCall: true, reasoning: false, attachment: false, temperature: true }

/** Known model services, offered as templates for custom providers. */
export const catalogue: ProviderCatalogTemplate[] = [
  {
    providerId: 'groq',
    name: 'Groq',
    format: 'openai',
    apiUrl: 'https://api.groq.com/openai/v1',
    models: [
      {
        id: 'llama-3.3-70b-versatile',
        name: 'Llama 3.3 70B',
        contextLimit: 131_072,
        capabilities,
        deprecated: false,
      },
      {
        id: 'gemma2-9b-it',
        name: 'Gemma 2 9B',
        contextLimit: 8192,
        capabilities,
        deprecated: true,
      },
    ],
    supportsStreaming: true,
    envVar: 'GROQ_API_KEY',
    docUrl: 'https://console.groq.com/docs',
  },
  {
    providerId: 'openrouter',
    name: 'OpenRouter',
    format: 'openai',
    apiUrl: 'https://openrouter.ai/api/v1',
    models: [
      {
        id: 'openrouter/auto',
        name: 'Auto',
        contextLimit: 200_000,
        capabilities: { ...capabilities, reasoning: true, attachment: true },
        deprecated: false,
      },
    ],
    supportsStreaming: true,
    envVar: 'OPENROUTER_API_KEY',
    docUrl: 'https://openrouter.ai/docs',
  },
  {
    providerId: 'minimax',
    name: 'MiniMax',
    format: 'anthropic',
    apiUrl: 'https://api.minimax.io/anthropic',
    models: [
      {
        id: 'MiniMax-M2',
        name: 'MiniMax M2',
        contextLimit: 204_800,
        capabilities: { ...capabilities, reasoning: true },
        deprecated: false,
      },
    ],
    supportsStreaming: true,
    envVar: 'MINIMAX_API_KEY',
    docUrl: 'https://platform.minimax.io/docs',
  },
]
