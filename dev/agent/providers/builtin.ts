/*
 * Defines the shape of a provider and lists the built-in ones as plain data. Custom providers are
 * brought into the same shape elsewhere and listed after these, so callers can treat both alike.
 * The keys of an entry decide whether it counts as configured. Its id also selects its rows in the
 * model table, so an id changed here has to change there too.
 */
import type { z } from 'zod'
import type { SetupProviderEntry } from '../../../protocol/records/providerCatalog'
import type { providerKeySpec } from '../../../protocol/records/providers'

/**
 * The input form of the schema, so a key can omit what the schema fills in or leaves optional.
 */
type KeySpec = z.input<typeof providerKeySpec>

export interface Provider {
  id: string
  name: string
  description: string
  /**
   * For Custom, the models come from the provider's own stored record, and the entry is marked as
   * not visible in setup.
   */
  type: 'Preferred' | 'Builtin' | 'Custom'
  setup: SetupProviderEntry['setupMethod']
  /**
   * Empty for a custom provider that lists no models.
   */
  defaultModel: string
  /**
   * Only required keys count towards being configured: Databricks needs its host but not its
   * token. With an empty list, only the installed program matters, if one is named.
   */
  keys: KeySpec[]
  /**
   * When left out, it is reported as an empty list.
   */
  steps?: string[]
  /**
   * Leaving it out means false, and a refresh request for such a provider is skipped.
   */
  supportsRefresh?: true
  /** A program that must be installed for the provider to work. */
  program?: string
}

/**
 * Also the key of this provider's rows in the model table.
 */
export const scriptedProvider = 'scripted'

const secret = (name: string): KeySpec => ({ name, required: true, secret: true, primary: true })
/**
 * An optional key with a default. It never keeps a provider from being configured, and the default
 * is only declared here: storedValue does not return it.
 */
const setting = (name: string, value: string): KeySpec => ({
  name,
  required: false,
  secret: false,
  default: value,
})

/** One provider for each way of setting one up. */
export const builtinProviders: Provider[] = [
  {
    id: scriptedProvider,
    name: 'Development Agent',
    description: 'Plays scripted turns on this machine; needs no account',
    type: 'Preferred',
    setup: 'none',
    defaultModel: 'scripted',
    keys: [],
  },
  {
    id: 'openai',
    name: 'OpenAI',
    description: 'GPT models, with an API key',
    type: 'Preferred',
    setup: 'single_api_key',
    defaultModel: 'gpt-4.1',
    keys: [
      secret('OPENAI_API_KEY'),
      setting('OPENAI_HOST', 'https://api.openai.com'),
      setting('OPENAI_BASE_PATH', 'v1/chat/completions'),
    ],
    supportsRefresh: true,
  },
  {
    id: 'anthropic',
    name: 'Anthropic',
    description: 'Claude models, with an API key',
    type: 'Preferred',
    setup: 'single_api_key',
    defaultModel: 'claude-sonnet-4-5',
    keys: [secret('ANTHROPIC_API_KEY'), setting('ANTHROPIC_HOST', 'https://api.anthropic.com')],
    supportsRefresh: true,
  },
  {
    id: 'custom_deepseek',
    name: 'DeepSeek',
    description: 'DeepSeek models, with an API key',
    type: 'Preferred',
    setup: 'single_api_key',
    defaultModel: 'deepseek-chat',
    keys: [secret('DEEPSEEK_API_KEY')],
    steps: ['Register at https://platform.deepseek.com', 'Create an API key and copy it'],
    supportsRefresh: true,
  },
  {
    id: 'github_copilot',
    name: 'GitHub Copilot',
    description: 'Models of a GitHub account, after a sign-in with a code',
    type: 'Builtin',
    setup: 'oauth_device_code',
    defaultModel: 'gpt-4.1',
    keys: [{ ...secret('GITHUB_COPILOT_TOKEN'), oauthFlow: true, deviceCodeFlow: true }],
  },
  {
    id: 'databricks',
    name: 'Databricks',
    description: 'Models of a workspace, after a sign-in in the browser',
    type: 'Builtin',
    setup: 'host_with_oauth_fallback',
    defaultModel: 'databricks-llama-4-maverick',
    keys: [
      { name: 'DATABRICKS_HOST', required: true, secret: false, primary: true },
      { name: 'DATABRICKS_TOKEN', required: false, secret: true, oauthFlow: true },
    ],
  },
  {
    id: 'ollama',
    name: 'Ollama',
    description: 'Open models on this machine',
    type: 'Builtin',
    setup: 'local',
    defaultModel: 'qwen3',
    keys: [{ name: 'OLLAMA_HOST', required: true, secret: false, default: 'localhost' }],
    steps: ['Install Ollama from https://ollama.com', 'Run `ollama pull qwen3`'],
    supportsRefresh: true,
  },
  {
    id: 'example_adapter',
    name: 'Example Adapter',
    description: 'Another agent program, reached through its adapter',
    type: 'Builtin',
    setup: 'cli_auth',
    defaultModel: 'default',
    keys: [],
    steps: ['Put a program named `example-agent` on your PATH', 'Then check again'],
    program: 'example-agent',
  },
]
