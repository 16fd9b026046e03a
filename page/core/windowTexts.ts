import { hasBackendStopped, windowBackend } from './acp/windowBackend'
import { sleep } from './sleep'

const prefix = 'qem.text.v1.'
const lockOf = (windowId: string) => `qem.window.${windowId}`

/** Of the five million characters that the storage holds, as queued messages need room too. */
const mostCharacters = 3_000_000
/** What closed windows may have left of them. */
const mostLeftCharacters = 1_500_000

/**
 * Time in which a window gets to see the last changes of one that has just closed, such as the
 * removal of a draft that was sent.
 */
const settlingMs = 200

/** The window only seemed closed: its next page waits for the lock, and has the texts already. */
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
 * own. They outlive it: what a closed window has left goes to the next one that asks for it.
 */
export function createWindowTexts(ownId: string) {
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

    /** Where there is no room for it, a text only outlives a reload. */
    write(key: string, text: string) {
      const name = ownName(key)
      // First, as nothing older may come back when there is no room at all.
      localStorage.removeItem(name)
      sessionStorage.removeItem(name)
      if (!text) return
      const hasRoom = measure(listEntries()) + text.length <= mostCharacters
      for (const storage of hasRoom ? [localStorage, sessionStorage] : [sessionStorage]) {
        try {
          return storage.setItem(name, text)
        } catch {
          // Then the next one.
        }
      }
    },

    /** Hands over what closed windows have left under the key, the oldest first. */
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

    /** Of all windows. */
    remove(key: string) {
      sessionStorage.removeItem(ownName(key))
      for (const entry of listEntries()) if (entry.key === key) localStorage.removeItem(entry.name)
    },

    /** For a window that can't use its texts any more: the next may have them before it closes. */
    giveUp: () => giveUp(),
  }
}

/** It stays the same when the window is reloaded. The time in it makes the oldest come first. */
function readWindowId(): string {
  const id =
    sessionStorage.getItem('qem.window') ?? `${Date.now()}-${Math.random().toString(36).slice(2)}`
  sessionStorage.setItem('qem.window', id)
  return id
}

export const windowTexts = createWindowTexts(readWindowId())
windowBackend.subscribe(() => {
  if (hasBackendStopped()) windowTexts.giveUp()
})
