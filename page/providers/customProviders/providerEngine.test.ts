/*
 * Pins how names of API formats turn into engines: case and padding don't matter, the suffix may
 * be missing, unknown names get the default.
 */
import { expect, test } from 'vitest'
import { normalizeProviderEngine } from './providerEngine'

test.each([
  [' Anthropic ', 'anthropic_compatible'],
  ['anthropic_compatible', 'anthropic_compatible'],
  ['OLLAMA', 'ollama_compatible'],
  ['openai', 'openai_compatible'],
  ['gemini', 'openai_compatible'],
  ['', 'openai_compatible'],
])('the format "%s" uses the engine %s', (text, engine) => {
  expect(normalizeProviderEngine(text)).toBe(engine)
})
