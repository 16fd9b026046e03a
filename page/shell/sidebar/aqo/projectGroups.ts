import { AppEvents, onAppEvent } from '../../../core/appEvents'
import { createStore } from '../../../core/store'
import { fetchProjectGroups, type NavProjectGroup, pinProjectGroup } from './navProjectGroup'

export const pinLimit = 3
const pollMs = 15_000
const longestText = 140
const mostRetries = 10

/** Why pinning failed: a known reason, or the platform's error text. */
export type ActionHint = 'pinFixed' | 'pinLimit' | { text: string }

interface State {
  groups: readonly NavProjectGroup[]
  loaded: boolean
  refreshing: boolean
  loadError?: string
  /** Time of the last refresh in milliseconds; only set while the status line shows it. */
  refreshedAt?: number
  actionHint?: ActionHint
}

export type ProjectGroups = ReturnType<typeof createProjectGroups>

const textOf = (error: unknown) =>
  (error instanceof Error ? error.message : String(error)).slice(0, longestText)

export const sumUnread = (groups: readonly NavProjectGroup[]) =>
  groups.reduce((sum, { unread }) => sum + unread, 0)

const retryDelay = (retries: number) => (retries < 4 ? 2000 * (retries + 1) : 30_000)

const rankOf = ({ systemPinned, pinned }: NavProjectGroup) => (systemPinned ? 0 : pinned ? 1 : 2)

/** Pinned groups come first; otherwise the platform's order stays. */
const withPin = (groups: readonly NavProjectGroup[], id: string, pinned: boolean) =>
  groups
    .map((group) => (group.id === id ? { ...group, pinned } : group))
    .sort((a, b) => rankOf(a) - rankOf(b))

/** The user's project groups on the Aqo platform, polled while `follow` is active. */
export function createProjectGroups() {
  const store = createStore<State>({ groups: [], loaded: false, refreshing: false })
  let loads = 0
  /** Answers to loads up to this number are stale. */
  let lastSettledLoad = 0
  let following = false
  let retries = 0
  let retry: ReturnType<typeof setTimeout> | undefined

  function show(groups: readonly NavProjectGroup[]) {
    store.set({ groups, loaded: true, loadError: undefined })
  }

  async function load(): Promise<'shown' | 'signedOut' | 'outdated'> {
    loads += 1
    const current = loads
    try {
      const groups = await fetchProjectGroups()
      if (current <= lastSettledLoad) return 'outdated'
      if (!groups) return 'signedOut'
      lastSettledLoad = current
      retries = 0
      show(groups)
      return 'shown'
    } catch (error) {
      if (current <= lastSettledLoad) return 'outdated'
      throw error
    }
  }

  const dropRunningLoads = () => {
    lastSettledLoad = loads
  }

  function onFailure(error: unknown) {
    store.set({ loaded: false, loadError: textOf(error) })
    if (!following || retry !== undefined || retries >= mostRetries) return
    retry = setTimeout(() => {
      retry = undefined
      retries += 1
      load().catch(onFailure)
    }, retryDelay(retries))
  }

  function poll() {
    if (!document.hidden) load().catch(() => {})
  }

  function hint(actionHint: ActionHint) {
    store.set({ actionHint })
    setTimeout(() => store.set({ actionHint: undefined }), 6000)
  }

  return {
    ...store,

    /** Polls the list. Returns the function that stops it. */
    follow(): () => void {
      following = true
      // A list from before the sidebar was closed or covered is out of date.
      if (store.get().loaded) poll()
      else load().catch(onFailure)
      const timer = setInterval(poll, pollMs)
      const stopListening = onAppEvent(AppEvents.TEAM_CHAT_UNREAD_CHANGED, poll)
      document.addEventListener('visibilitychange', poll)
      return () => {
        following = false
        dropRunningLoads()
        clearTimeout(retry)
        retry = undefined
        clearInterval(timer)
        stopListening()
        document.removeEventListener('visibilitychange', poll)
      }
    },

    /** Refreshes groups and chats at the user's request, and shows how it went. */
    async refresh(reloadChats: () => Promise<void>) {
      if (store.get().refreshing) return
      store.set({ refreshing: true, loadError: undefined })
      try {
        const [result] = await Promise.all([load(), reloadChats()])
        if (result === 'signedOut') store.set({ loaded: false })
        if (result === 'shown') {
          store.set({ refreshedAt: Date.now() })
          setTimeout(() => store.set({ refreshedAt: undefined }), 2400)
        }
      } catch (error) {
        onFailure(error)
      } finally {
        store.set({ refreshing: false })
      }
    },

    async togglePin({ id, pinned, systemPinned }: NavProjectGroup) {
      const { groups } = store.get()
      if (systemPinned) return hint('pinFixed')
      if (!pinned && groups.filter((group) => group.pinned).length >= pinLimit)
        return hint('pinLimit')
      dropRunningLoads()
      store.set({ groups: withPin(groups, id, !pinned) })
      try {
        await pinProjectGroup(id, !pinned)
      } catch (error) {
        hint({ text: textOf(error) })
      }
      await load().catch(() => {})
    },

    signOut() {
      dropRunningLoads()
      show([])
      store.set({ loaded: false, loadError: undefined, actionHint: undefined })
    },
  }
}
