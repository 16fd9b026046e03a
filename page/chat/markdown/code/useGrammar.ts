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

/** The grammar of a language once it is loaded; code shows uncoloured until then. */
export function useGrammar(language: string): Tokenizer | undefined {
  useEffect(() => {
    request(language)
  }, [language])
  return useSyncExternalStore(grammars.subscribe, () => {
    const loaded = grammars.get()
    // Whoever writes the text names the language, and may call it "constructor".
    return Object.hasOwn(loaded, language) ? loaded[language] : undefined
  })
}
