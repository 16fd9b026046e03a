import { useState } from 'react'
import { createStore, useStore } from '../../core/store'

/** How many project groups are shown at first, and how many more with each step. */
export const groupStep = 5

/** How the user has left the lists of the sidebar, which go whenever something takes its place. */
export const sections = createStore<{ closed: readonly string[]; visibleGroups: number }>({
  closed: [],
  visibleGroups: groupStep,
})

/** A search opens all sections; what is closed in it is so until it ends. */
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
