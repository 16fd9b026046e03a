import { useState } from 'react'
import { createStore, useStore } from '../../core/store'

/** Number of project groups shown at first, and added by each "show more". */
export const groupStep = 5

/**
 * Which sections are closed and how many groups show. Kept outside the components, which unmount
 * when the sidebar closes.
 */
export const sections = createStore<{ closed: readonly string[]; visibleGroups: number }>({
  closed: [],
  visibleGroups: groupStep,
})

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
