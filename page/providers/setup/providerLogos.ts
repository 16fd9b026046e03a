import anthropic from './logos/anthropic.png'
import azure_foundry from './logos/azure_foundry.png'
import databricks from './logos/databricks.png'
import fallback from './logos/default.png'
import google from './logos/google.png'
import groq from './logos/groq.png'
import minimax from './logos/minimax.png'
import ollama from './logos/ollama.png'
import openai from './logos/openai.png'
import openrouter from './logos/openrouter.png'
import snowflake from './logos/snowflake.png'
import tanzu_ai from './logos/tanzu_ai.png'
import xai from './logos/xai.png'

/** By provider id; the rest of the providers share `default`. */
export const providerLogos: Record<string, string> = {
  openai,
  anthropic,
  google,
  groq,
  ollama,
  databricks,
  openrouter,
  snowflake,
  xai,
  minimax,
  tanzu_ai,
  azure_foundry,
  default: fallback,
}
