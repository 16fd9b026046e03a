import { AppEvents, onAppEvent } from '../../core/appEvents'
import { createNewest } from '../../core/createNewest'
import { listSessionsPage, type SessionListItem } from '../../core/session/sessionList'
import { createStore } from '../../core/store'
import { mergeFetchedSessions, needsNextPage } from './mergeFetchedSessions'

const refreshMs = 5000

interface Search {
  keyword: string
  includeAcp: boolean
}

export interface HistoryState {
  /** Sessions loaded so far, in the backend's order. */
  sessions: readonly SessionListItem[]
  /** Search text that these sessions match. */
  keyword: string
  /** True until the first page is loaded. */
  isLoading: boolean
  isLoadingMore: boolean
  hasFailed: boolean
}

/** Store of the sessions that match a search. Loads them page by page. */
export function createHistoryLoader(listPage = listSessionsPage) {
  const store = createStore<HistoryState>({
    sessions: [],
    keyword: '',
    isLoading: true,
    isLoadingMore: false,
    hasFailed: false,
  })
  const deleted = new Set<string>()
  let search: Search = { keyword: '', includeAcp: false }
  const startLoad = createNewest()
  const startRefresh = createNewest()
  /** Whether the list still shows what the latest load found. */
  let isShown = startLoad()
  let isRefreshing = false
  /**
   * Set after a copy or import, which keeps its old times, and when other windows may have deleted
   * sessions. Both can be on any page.
   */
  let needsAllPages = false

  /** Drops deleted sessions, which a response from before the deletion still contains. */
  async function fetchPage(cursor: string | null) {
    const { sessions, nextCursor } = await listPage(cursor, search)
    return { sessions: sessions.filter(({ id }) => !deleted.has(id)), nextCursor }
  }

  /** Loads the sessions of a new search. The old list stays until the first page is loaded. */
  async function load(wanted: Search) {
    search = wanted
    const isNewest = startLoad()
    isShown = isNewest
    const { isLoading, hasFailed } = store.get()
    store.set({ isLoading: isLoading || hasFailed, isLoadingMore: false, hasFailed: false })
    const { keyword } = wanted
    let cursor: string | null = null
    try {
      do {
        const page = await fetchPage(cursor)
        if (!isNewest()) return
        const listed: readonly SessionListItem[] = cursor ? store.get().sessions : []
        const ids = new Set(listed.map(({ id }) => id))
        store.set({
          sessions: [...listed, ...page.sessions.filter(({ id }) => !ids.has(id))],
          keyword,
          isLoading: false,
          isLoadingMore: page.nextCursor !== null,
        })
        cursor = page.nextCursor
      } while (cursor)
    } catch (error) {
      if (!isNewest()) return
      if (cursor) {
        console.error('Failed to load remaining sessions:', error)
        store.set({ isLoadingMore: false })
      } else {
        console.error('Failed to load sessions:', error)
        store.set({ sessions: [], keyword, isLoading: false, hasFailed: true })
      }
    }
  }

  const retry = () => load(search)

  /** Updates the list without moving any sessions. */
  async function refresh() {
    if (store.get().hasFailed) return retry()
    const isStillShown = isShown
    const isNewest = startRefresh()
    const fetched: SessionListItem[] = []
    let cursor: string | null = null
    let isIncomplete = true
    isRefreshing = true
    try {
      while (isIncomplete) {
        const page = await fetchPage(cursor)
        if (!isStillShown() || !isNewest()) return
        fetched.push(...page.sessions)
        cursor = page.nextCursor
        const { sessions } = store.get()
        isIncomplete =
          !!cursor && (needsAllPages || needsNextPage(sessions, fetched, page.sessions))
        const refreshed = mergeFetchedSessions(sessions, fetched, { isWhole: !cursor })
        if (refreshed !== sessions) store.set({ sessions: refreshed })
      }
      if (!cursor) needsAllPages = false
    } catch (error) {
      console.error('Failed to refresh sessions:', error)
    } finally {
      if (isNewest()) isRefreshing = false
    }
  }

  function refreshRuns() {
    const hasRuns = store.get().sessions.some(({ isRunning }) => isRunning)
    if (hasRuns && !isRefreshing && !document.hidden) void refresh()
  }

  function refreshAll() {
    needsAllPages = true
    return refresh()
  }

  const change = (edit: (sessions: HistoryState['sessions']) => HistoryState['sessions']) =>
    store.set({ sessions: edit(store.get().sessions) })

  return {
    ...store,
    load,
    retry,
    refreshAll,

    /** Applies this window's changes, and polls while sessions run. Returns a stop function. */
    follow(): () => void {
      const timer = setInterval(refreshRuns, refreshMs)
      const stops = [
        onAppEvent(AppEvents.SESSION_CREATED, () => void refreshAll()),
        onAppEvent(AppEvents.SESSION_DELETED, ({ sessionId }) => {
          deleted.add(sessionId)
          change((sessions) => sessions.filter(({ id }) => id !== sessionId))
        }),
        onAppEvent(AppEvents.SESSION_RENAMED, ({ sessionId, newName: name }) =>
          change((sessions) =>
            sessions.map((session) => (session.id === sessionId ? { ...session, name } : session)),
          ),
        ),
      ]
      return () => {
        isShown = startLoad()
        clearInterval(timer)
        for (const stop of stops) stop()
      }
    },
  }
}

export type HistoryLoader = ReturnType<typeof createHistoryLoader>
