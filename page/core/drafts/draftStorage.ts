import { hasBackendStopped, windowBackend } from '../acp/windowBackend'
import { sleep } from '../sleep'

const prefix = 'qem.text.v1.'
const lockOf = (windowId: string) => `qem.window.${windowId}`

/**
 * Limit for all texts. The storage holds five million characters, but queued messages need room.
 */
const mostCharacters = 3_000_000
/** Most characters that the texts of closed windows may take. */
const mostLeftCharacters = 1_500_000

/**
 * Wait before taking over the texts of a closed window, so that its last changes, such as the
 * removal of a sent draft, have arrived.
 */
const settlingMs = 200

/** Whether the window was only reloaded: its new page, which has the texts, waits for the lock. */
async function hasReloaded(windowId: string): Promise<boolean> {
  const { pending = [] } = await navigator.locks.query()
  return pending.some(({ name }) => name === lockOf(windowId))
}

interface Entry {
  name: string
  windowId: string
  key: string
}

function listEntries(): Entry[] {
  const names = Object.keys(localStorage).filter((name) => name.startsWith(prefix))
  return names.sort().map((name) => {
    const [windowId = '', ...key] = name.slice(prefix.length).split('.')
    return { name, windowId, key: key.join('.') }
  })
}

const measure = (entries: readonly Entry[]): number =>
  entries.reduce((sum, { name }) => sum + (localStorage.getItem(name)?.length ?? 0), 0)

/**
 * Texts that a window keeps in the browser's storage, such as unsent drafts. Each window has its
 * own. When a window has closed, the next one that asks takes them over.
 */
export function createDraftStorage(ownId: string) {
  const ownName = (key: string) => `${prefix}${ownId}.${key}`
  let giveUp = () => {}

  /** Calls wait for each other: while one holds a closed window's lock, that window seems open. */
  let lastCall = Promise.resolve()
  function forEachLeft(
    entries: readonly Entry[],
    action: (entry: Entry) => void | Promise<void>,
  ): Promise<void> {
    const call = lastCall.then(async () => {
      for (const entry of entries) {
        if (entry.windowId === ownId) continue
        const options = { ifAvailable: true }
        await navigator.locks.request(lockOf(entry.windowId), options, async (lock) => {
          if (lock) await action(entry)
        })
      }
    })
    lastCall = call.catch(() => {})
    return call
  }

  async function open() {
    const isGivenUp = new Promise<void>((resolve) => {
      giveUp = resolve
    })
    void navigator.locks.request(lockOf(ownId), () => isGivenUp)
    const left = listEntries().filter(({ windowId }) => windowId !== ownId)
    let excess = measure(left) - mostLeftCharacters
    await forEachLeft(excess > 0 ? left : [], (entry) => {
      if (excess <= 0) return
      excess -= measure([entry])
      localStorage.removeItem(entry.name)
    })
  }
  void open()

  return {
    read: (key: string): string | null =>
      localStorage.getItem(ownName(key)) ?? sessionStorage.getItem(ownName(key)),

    /**
     * Stores the text in `localStorage` or, when that is full, in `sessionStorage`, where it
     * outlives only a reload.
     */
    write(key: string, text: string) {
      const name = ownName(key)
      // First remove the old text, or it would come back if there is no room for the new one.
      localStorage.removeItem(name)
      sessionStorage.removeItem(name)
      if (!text) return
      const hasRoom = measure(listEntries()) + text.length <= mostCharacters
      for (const storage of hasRoom ? [localStorage, sessionStorage] : [sessionStorage]) {
        try {
          return storage.setItem(name, text)
        } catch {
          // Storage is full: try the next one.
        }
      }
    },

    /** Hands over and removes the texts of closed windows under the key, oldest first. */
    takeLeft: (key: string, take: (text: string) => void): Promise<void> =>
      forEachLeft(
        listEntries().filter((entry) => entry.key === key),
        async ({ name, windowId }) => {
          await sleep(settlingMs)
          if (await hasReloaded(windowId)) return
          const text = localStorage.getItem(name)
          if (text) take(text)
          localStorage.removeItem(name)
        },
      ),

    /** Whether any window, open or closed, keeps a text of the chat. */
    hasAny: (chat: string): boolean => listEntries().some(({ key }) => key.endsWith(`.${chat}`)),

    /** Removes the text under this key in all windows. */
    remove(key: string) {
      sessionStorage.removeItem(ownName(key))
      for (const entry of listEntries()) if (entry.key === key) localStorage.removeItem(entry.name)
    },

    /** Lets other windows take over the texts, for a window that can't use them any more. */
    giveUp: () => giveUp(),
  }
}

/**
 * The id survives a reload. It begins with the time, so that sorting by id puts the oldest first.
 */
function readWindowId(): string {
  const id =
    sessionStorage.getItem('qem.window') ?? `${Date.now()}-${Math.random().toString(36).slice(2)}`
  sessionStorage.setItem('qem.window', id)
  return id
}

export const draftStorage = createDraftStorage(readWindowId())
windowBackend.subscribe(() => {
  if (hasBackendStopped()) draftStorage.giveUp()
})
