import { useState } from 'react'
import { createStore, useStore } from '../../core/store'

/** Kept outside the components, which unmount when the sidebar closes. */
const sections = createStore<{ closed: readonly string[] }>({ closed: [] })

/** During a search all sections start open, and closing one lasts only until the search ends. */
export function useOpenSections(isSearching: boolean) {
  const { closed } = useStore(sections)
  const [closedInSearch, setClosedInSearch] = useState<readonly string[]>([])
  const [wasSearching, setWasSearching] = useState(isSearching)
  if (wasSearching !== isSearching) {
    setWasSearching(isSearching)
    setClosedInSearch([])
  }
  const keys = isSearching ? closedInSearch : closed
  return {
    isOpen: (key: string) => !keys.includes(key),
    toggle(key: string) {
      const next = keys.includes(key) ? keys.filter((other) => other !== key) : [...keys, key]
      if (isSearching) setClosedInSearch(next)
      else sections.set({ closed: next })
    },
  }
}
