/*
 * Gives configuration keys readable names and decides how a form treats them. There are two ways
 * to a name: `configKeyLabel` looks in a table first, while `wordsWithoutProvider` derives the
 * words from the key alone. `groupConfigKeys` and `isBooleanKey` go by a key's flags and default,
 * not by its name.
 */
import type { ProviderConfigKey } from '../../core/providers/providerRecord'

export const configKeyLabels: Record<string, string> = {
  QEM_PROVIDER: 'Provider',
  QEM_MODEL: 'Model',
  QEM_TEMPERATURE: 'Temperature',
  QEM_MODE: 'Mode',
  QEM_TOOLSHIM: 'Tool Shim',
  QEM_TOOLSHIM_OLLAMA_MODEL: 'Tool Shim Ollama Model',
  QEM_CLI_MIN_PRIORITY: 'CLI Min Priority',
  QEM_ALLOWLIST: 'Allow List',
  QEM_RECIPE_GITHUB_REPO: 'Recipe GitHub Repo',
  SECURITY_PROMPT_ENABLED: 'Prompt Injection Detection Enabled',
  SECURITY_PROMPT_THRESHOLD: 'Prompt Injection Detection Threshold',
  SECURITY_PROMPT_CLASSIFIER_ENABLED: 'ML-based Prompt Injection Detection Enabled',
  SECURITY_PROMPT_CLASSIFIER_MODEL: 'ML-based Prompt Injection Detection Model',
  SECURITY_PROMPT_CLASSIFIER_ENDPOINT: 'ML Classification Endpoint',
  SECURITY_PROMPT_CLASSIFIER_TOKEN: 'ML Classification API Token',
  OPENAI_API_KEY: 'OpenAI API Key',
  OPENAI_HOST: 'OpenAI Host',
  OPENAI_BASE_PATH: 'OpenAI Base Path',
  GROQ_API_KEY: 'Groq API Key',
  OPENROUTER_API_KEY: 'OpenRouter API Key',
  ANTHROPIC_API_KEY: 'Anthropic API Key',
  ANTHROPIC_HOST: 'Anthropic Host',
  GOOGLE_API_KEY: 'Google API Key',
  DATABRICKS_HOST: 'Databricks Host',
  OLLAMA_HOST: 'Ollama Host',
  OLLAMA_CLOUD_API_KEY: 'Ollama Cloud API Key',
  AZURE_OPENAI_API_KEY: 'Azure OpenAI API Key',
  AZURE_OPENAI_ENDPOINT: 'Azure OpenAI Endpoint',
  AZURE_OPENAI_DEPLOYMENT_NAME: 'Azure OpenAI Deployment Name',
  AZURE_OPENAI_API_VERSION: 'Azure OpenAI API Version',
  GCP_PROJECT_ID: 'GCP Project ID',
  GCP_LOCATION: 'GCP Location',
  SNOWFLAKE_HOST: 'Snowflake Host',
  SNOWFLAKE_TOKEN: 'Snowflake Token',
  GITHUB_COPILOT_HOST: 'Custom GitHub Host',
  GITHUB_COPILOT_CLIENT_ID: 'Custom GitHub OAuth Client ID',
  GITHUB_COPILOT_TOKEN_URL: 'Custom GitHub Copilot Token URL',
}

/** Example values for a self-hosted GitHub server. */
export const configKeyPlaceholders: Record<string, string> = {
  GITHUB_COPILOT_HOST: 'github.example.com',
  GITHUB_COPILOT_CLIENT_ID: 'Iv1.xxxxxxxxxxxxxxxx',
  GITHUB_COPILOT_TOKEN_URL: 'https://github.example.com/api/copilot_internal/v2/token',
}

/** Prefixes of a provider's configuration keys, by provider id. */
export const providerConfigKeyPrefixes: Record<string, string[]> = {
  openai: ['OPENAI_'],
  anthropic: ['ANTHROPIC_'],
  google: ['GOOGLE_'],
  groq: ['GROQ_'],
  databricks: ['DATABRICKS_'],
  databricks_v2: ['DATABRICKS_'],
  openrouter: ['OPENROUTER_'],
  ollama: ['OLLAMA_'],
  azure_openai: ['AZURE_'],
  gcp_vertex_ai: ['GCP_'],
  snowflake: ['SNOWFLAKE_'],
  github_copilot: ['GITHUB_COPILOT_'],
}

/**
 * An empty word stays empty, so a doubled underscore in a key does no harm here.
 */
const capitalize = (word: string) => word.charAt(0).toUpperCase() + word.slice(1)

/**
 * In upper case, as the words are looked up in that form. Other words keep just one capital: `URL`
 * becomes "Url".
 */
const abbreviations = new Set(['API', 'AWS', 'GCP'])

/** Turns `AWS_REGION` into "AWS Region". */
const humanizeConfigKey = (key: string): string =>
  key
    .split('_')
    .map((word) => {
      const upper = word.toUpperCase()
      return abbreviations.has(upper) ? upper : capitalize(word.toLowerCase())
    })
    .join(' ')
    .trim()

/**
 * Keys outside the table keep the first letter of each word and get the rest in lower case,
 * without regard to `abbreviations`: `MY_API_KEY` becomes "My Api Key".
 */
export const configKeyLabel = (key: string): string =>
  configKeyLabels[key] ??
  key
    .split('_')
    .map((word) => word.charAt(0) + word.slice(1).toLowerCase())
    .join(' ')

/** The key in words, without the provider's name, which the surrounding form shows. */
export function wordsWithoutProvider(key: string, providerId: string): string {
  // For `my-llm` the prefix is `MY_LLM_`, which turns `MY_LLM_API_KEY` into "API Key". The
  // underscore at the end keeps the prefix from matching just the start of a longer word.
  const prefix = `${providerId.toUpperCase().replace('-', '_')}_`
  const name = key.toUpperCase()
  return humanizeConfigKey(name.startsWith(prefix) ? name.slice(prefix.length) : name)
}

/** Separates the keys that the user must fill in from the optional ones. */
export function groupConfigKeys(keys: readonly ProviderConfigKey[]) {
  // A required key with a default isn't primary by that alone, since the default applies if the
  // user enters nothing.
  const isPrimary = (key: ProviderConfigKey) =>
    key.primary || (key.required && key.default === null)
  // If no key is primary, the whole list is returned as primary. Otherwise the form would show
  // nothing but the button for its options.
  const primary = keys.filter(isPrimary)
  if (primary.length === 0) return { primary: keys, optional: [] }
  return { primary, optional: keys.filter((key) => !isPrimary(key)) }
}

/**
 * The default alone decides: `TRUE` and `false` make a key boolean, `600` or no default doesn't.
 */
export const isBooleanKey = (key: ProviderConfigKey) =>
  key.default !== null && /^(true|false)$/i.test(key.default)
