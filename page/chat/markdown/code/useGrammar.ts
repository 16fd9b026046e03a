import type { Tokenizer } from 'ace-code/src/tokenizer'
import { useEffect, useSyncExternalStore } from 'react'
import { createStore } from '../../../core/store'

const grammars = createStore<Record<string, Tokenizer | undefined>>({})
const requested = new Set<string>()

async function request(language: string) {
  if (requested.has(language)) return
  requested.add(language)
  try {
    const { loadGrammar } = await import('./grammars')
    grammars.set({ [language]: await loadGrammar(language) })
  } catch (error) {
    requested.delete(language)
    console.error(`Failed to load the colours of ${language}:`, error)
  }
}

/** Grammar of a language. Undefined, for code without colours, until it is loaded. */
export function useGrammar(language: string): Tokenizer | undefined {
  useEffect(() => {
    request(language)
  }, [language])
  return useSyncExternalStore(grammars.subscribe, () => {
    const loaded = grammars.get()
    // The language name comes from the text and could be "constructor".
    return Object.hasOwn(loaded, language) ? loaded[language] : undefined
  })
}
