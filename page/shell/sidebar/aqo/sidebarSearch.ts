import { fetchLeads } from '../../../core/aqo/leads'
import { createStore } from '../../../core/store'
import { findMessages } from './platformTools'
import { isSearch } from './searchTerms'

/** Asks the platform once the user has stopped typing. Only the newest question is answered. */
function createLookup<Item>(find: (query: string) => Promise<Item[]>, pauseMs: number) {
  const nothing: readonly Item[] = []
  const store = createStore({ items: nothing, running: false })
  let newest = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  return {
    ...store,
    look(query: string | undefined) {
      clearTimeout(timer)
      newest += 1
      const current = newest
      if (query === undefined) return store.set({ items: nothing, running: false })
      store.set({ running: true })
      timer = setTimeout(async () => {
        const items = await find(query).catch(() => nothing)
        if (current === newest) store.set({ items, running: false })
      }, pauseMs)
    },
  }
}

export type SidebarSearch = ReturnType<typeof createSidebarSearch>

/** What the user searches the sidebar for, with the deals and messages that the platform finds. */
export function createSidebarSearch() {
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
      leads.look(asked)
      messages.look(asked)
    },
  }
}
