import { fetchLeads } from '../../../core/aqo/leads'
import { createNewest } from '../../../core/createNewest'
import { createStore } from '../../../core/store'
import { findMessages } from './findMessages'
import { isSearch } from './searchTerms'

/** A debounced search on the platform. Stale answers are dropped. */
function createLookup<Item>(find: (query: string) => Promise<Item[]>, pauseMs: number) {
  const nothing: readonly Item[] = []
  const store = createStore({ items: nothing, running: false })
  const startSearch = createNewest()
  let timer: ReturnType<typeof setTimeout> | undefined
  return {
    ...store,
    search(query: string | undefined) {
      clearTimeout(timer)
      const isNewest = startSearch()
      if (query === undefined) return store.set({ items: nothing, running: false })
      store.set({ running: true })
      timer = setTimeout(async () => {
        const items = await find(query).catch(() => nothing)
        if (isNewest()) store.set({ items, running: false })
      }, pauseMs)
    },
  }
}

export type PlatformSearch = ReturnType<typeof createPlatformSearch>

/** The search text of the sidebar, with the deals and messages that the platform finds for it. */
export function createPlatformSearch() {
  const store = createStore({ query: '' })
  const leads = createLookup(fetchLeads, 320)
  const messages = createLookup(findMessages, 400)
  return {
    ...store,
    leads,
    messages,
    setQuery(query: string) {
      store.set({ query })
      const asked = isSearch(query) ? query.trim() : undefined
      leads.search(asked)
      messages.search(asked)
    },
  }
}
