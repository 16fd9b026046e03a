import { hasBackendStopped } from '../../../core/acp/windowBackend'
import { AppEvents, onAppEvent } from '../../../core/appEvents'
import { createNewest } from '../../../core/createNewest'
import { listAppSessions } from '../../../core/session/heldSessions'
import { getSessionInfo, listRecentSessions } from '../../../core/session/sessionList'
import { onTurnElsewhere } from '../../../core/session/turnClaims'
import { sleep } from '../../../core/sleep'
import { createStore } from '../../../core/store'
import {
  addFirst,
  mergeFetched,
  recentSessionCount,
  reuseRecords,
  type SessionList,
} from './limitAndMergeSessions'
import { type NavSession, toNavSession } from './navSession'

const focusPauseMs = 2000
const pollMs = 300
const pollForMs = 10_000
const deletionPauseMs = 300

interface State {
  sessions: SessionList
  loading: boolean
}

export type RecentSessions = ReturnType<typeof createRecentSessions>

/** The sidebar's list of sessions, kept up to date by the window's events and by reloading. */
export function createRecentSessions(backend = { listRecentSessions, getSessionInfo }) {
  const store = createStore<State>({ sessions: [], loading: true })
  const deleted = new Set<string>()
  /** Sessions of this window that the backend doesn't list before their first message. */
  const unlisted = new Set<string>()
  const startLoad = createNewest()
  const startDeletion = createNewest()
  let focusedAt = Number.NEGATIVE_INFINITY
  let openId: string | undefined
  let lookedUpId: string | undefined
  let polling: AbortController | undefined

  const isOpen = ({ id }: NavSession) => id === openId
  const isNewOrOpen = (session: NavSession) => unlisted.has(session.id) || isOpen(session)

  function show(next: SessionList) {
    const current = store.get().sessions
    // A list requested before a deletion still contains the deleted session.
    const listed = next.filter(({ id }) => !deleted.has(id))
    store.set({ sessions: reuseRecords(current, listed) })
    void addOpenSession()
  }

  async function fetchList() {
    const fetched = await backend.listRecentSessions(recentSessionCount)
    for (const { id } of fetched) unlisted.delete(id)
    // An app's session may have been listed before its window marked it.
    for (const id of await listAppSessions()) deleted.add(id)
    return fetched
  }

  async function load(stays: (session: NavSession) => boolean, failure: string) {
    const isNewest = startLoad()
    try {
      const fetched = await fetchList()
      if (isNewest()) show(mergeFetched(store.get().sessions, fetched, stays))
    } catch (error) {
      console.error(failure, error)
    }
    if (isNewest()) store.set({ loading: false })
  }

  async function reload() {
    store.set({ loading: true })
    await load(isOpen, 'Failed to fetch sessions:')
  }

  async function refreshOnFocus() {
    if (performance.now() - focusedAt < focusPauseMs) return
    focusedAt = performance.now()
    await load(isNewOrOpen, 'Failed to refresh sessions:')
  }

  /** Adds the session on screen if it is too old for the list. */
  async function addOpenSession() {
    const id = openId
    const isMissing = id && !deleted.has(id) && !store.get().sessions.some(isOpen)
    if (!isMissing || lookedUpId === id) return
    lookedUpId = id
    try {
      const session = await backend.getSessionInfo(id)
      if (id === openId) show(addFirst(store.get().sessions, session))
    } catch (error) {
      console.error('Failed to fetch active session:', error)
    } finally {
      if (lookedUpId === id) lookedUpId = undefined
    }
  }

  /** Polls after a session was created, as the backend sets its name and type with a delay. */
  async function poll() {
    if (polling) return
    const run = new AbortController()
    const { signal } = run
    polling = run
    for (let fetches = 0; fetches < pollForMs / pollMs && !signal.aborted; fetches += 1) {
      if (hasBackendStopped()) break
      try {
        const fetched = await fetchList()
        if (!signal.aborted) show(mergeFetched(store.get().sessions, fetched, isNewOrOpen))
      } catch (error) {
        console.error('Failed to poll sessions:', error)
      }
      await sleep(pollMs)
    }
    if (!signal.aborted) polling = undefined
  }

  async function remove(sessionId: string) {
    deleted.add(sessionId)
    const isNewest = startDeletion()
    show(store.get().sessions)
    // Deleting many sessions needs one new list at the end. More would slow the deletion down.
    await sleep(deletionPauseMs)
    if (!isNewest()) return
    try {
      const fetched = await fetchList()
      if (isNewest()) show(mergeFetched(store.get().sessions, fetched, isOpen))
    } catch (error) {
      console.error('Failed to fetch sessions:', error)
    }
  }

  function rename(sessionId: string, name: string) {
    show(
      store
        .get()
        .sessions.map((session) => (session.id === sessionId ? { ...session, name } : session)),
    )
  }

  return {
    ...store,
    reload,

    /** Sets the session that the window shows. */
    setOpen(sessionId: string | undefined) {
      openId = sessionId
      void addOpenSession()
    },

    /** Listens to the window's events. Returns the function that stops it. */
    follow(): () => void {
      const stops = [
        onAppEvent(AppEvents.SESSION_CREATED, (created) => {
          if (created?.session) {
            unlisted.add(created.session.id)
            show(addFirst(store.get().sessions, toNavSession(created.session)))
          }
          void poll()
        }),
        onAppEvent(AppEvents.SESSION_DELETED, ({ sessionId }) => void remove(sessionId)),
        onAppEvent(AppEvents.SESSION_RENAMED, ({ sessionId, newName }) =>
          rename(sessionId, newName),
        ),
        onTurnElsewhere((sessionId) => {
          const isListed = store.get().sessions.some(({ id }) => id === sessionId)
          if (!isListed && !deleted.has(sessionId)) void poll()
        }),
      ]
      window.addEventListener('focus', refreshOnFocus)
      return () => {
        for (const stop of stops) stop()
        window.removeEventListener('focus', refreshOnFocus)
        polling?.abort()
        polling = undefined
      }
    },
  }
}
