import { holdForWindow } from './holdForWindow'
import { type ChatQueueState, emptyQueue } from './queueState'
import { parseEntry, readEntry, storageKey, storeQueue, toQueue } from './storedQueues'

const isSame = (member: unknown, other: unknown) => JSON.stringify(member) === JSON.stringify(other)

/**
 * The queued messages of every chat. They survive a reload, and all windows see the same ones. A
 * queue is worked off by one window: the first that shows its chat, until the user goes on in
 * another.
 */
export function createChatQueueStore() {
  const queues = new Map<string, ChatQueueState>()
  /** Queues that this window works off. What it knows of them is right, whatever is stored. */
  const own = new Set<string>()
  const listeners = new Set<() => void>()

  const getSnapshot = (key: string) => queues.get(key) ?? emptyQueue

  function publish(key: string, queue: ChatQueueState) {
    queues.set(key, queue)
    for (const listener of listeners) listener()
  }

  function hold(key: string, isTaking: boolean) {
    if (own.has(key)) return
    if (isTaking) own.add(key)
    void holdForWindow(`qem.chatQueue.${key}`, { isTaking }, (isHeld) => {
      if (isHeld) own.add(key)
      else own.delete(key)
      publish(key, isHeld ? getSnapshot(key) : toQueue(readEntry()[key]))
    })
  }

  for (const [key, member] of Object.entries(readEntry())) queues.set(key, toQueue(member))

  window.addEventListener('storage', ({ key: changed, oldValue, newValue }) => {
    if (changed !== storageKey) return
    const before = parseEntry(oldValue)
    const now = parseEntry(newValue)
    for (const key of new Set([...Object.keys(before), ...Object.keys(now)])) {
      if (isSame(before[key], now[key])) continue
      // Another window wrote at the same moment, and didn't know of this one's change yet.
      if (own.has(key)) storeQueue(key, getSnapshot(key))
      else publish(key, toQueue(now[key]))
    }
  })

  return {
    getSnapshot,

    subscribe(listener: () => void) {
      listeners.add(listener)
      return () => {
        listeners.delete(listener)
      }
    },

    update(key: string, change: (queue: ChatQueueState) => ChatQueueState) {
      const before = getSnapshot(key)
      const queue = change(before)
      if (queue === before) return
      hold(key, true)
      storeQueue(key, queue)
      publish(key, queue)
    },

    deleteQueue(key: string) {
      if (!queues.has(key)) return
      storeQueue(key, emptyQueue)
      publish(key, emptyQueue)
    },

    isOwn: (key: string) => own.has(key),
    /** Works a queue off in this window, unless another one does. */
    hold: (key: string) => hold(key, false),
    /** The same, even if another one does. */
    take: (key: string) => hold(key, true),
  }
}

export const chatQueueStore = createChatQueueStore()
