import { createListeners } from '../listeners'
import { type Change, join } from './queueChanges'
import { type ChatQueueState, emptyQueue } from './queueState'
import { createQueueStorage } from './storedQueues'

/**
 * The messages that the user has sent and the agent doesn't have yet, by chat. They belong to the
 * window that they were written in. Once that has closed, the next one that opens the chat gets
 * them, so each is sent by one window only.
 */
export function createChatQueueStore() {
  const queues = new Map<string, ChatQueueState>()
  /** Those with what waits in other windows. */
  const shown = new Map<string, ChatQueueState>()
  /** With what becomes of a queue that a closed window has left. */
  const opened = new Map<string, Change>()
  const listeners = createListeners<[key?: string]>()
  const getSnapshot = (key: string) => queues.get(key) ?? emptyQueue

  function tell(key?: string) {
    if (key === undefined) shown.clear()
    else shown.delete(key)
    listeners.tell(key)
  }

  function update(key: string, change: Change) {
    const before = getSnapshot(key)
    const queue = change(before)
    if (queue === before) return
    queues.set(key, queue)
    storage.write(queues)
    tell(key)
  }

  /** Puts what a closed window has left of a queue into this window's, perhaps of another chat. */
  const adopt = (from: string, to: string, adapt: Change) =>
    storage.adopt(from, (queue) => update(to, join(adapt(queue))))

  const storage = createQueueStorage({
    onChange: () => tell(),
    onTaken(left) {
      for (const key of queues.keys()) queues.set(key, left(key))
      tell()
    },
    onClosed() {
      for (const [key, adapt] of opened) void adopt(key, key, adapt)
    },
  })

  return {
    /** What this window has to send. */
    getSnapshot,
    update,

    /** The same with what waits in other windows, which can't be changed here. */
    getShown(key: string): ChatQueueState {
      const known = shown.get(key)
      if (known) return known
      const own = getSnapshot(key)
      const { messages, sent, paused } = storage.getElsewhere(key)
      const queue: ChatQueueState = {
        ...own,
        messages: [...own.messages, ...messages],
        sent: [...own.sent, ...sent],
        paused: own.messages.length > 0 ? own.paused : paused,
        inFlightIds: new Set([...own.inFlightIds, ...messages.map(({ id }) => id)]),
      }
      shown.set(key, queue)
      return queue
    },

    /** The listener hears whose queue has changed, or of a change in another window. */
    subscribe: listeners.add,

    /** To be called when a chat opens: what a closed window has left of its queue comes here. */
    async open(key: string, adapt: Change = (queue) => queue) {
      opened.set(key, adapt)
      await adopt(key, key, adapt)
    },

    /** The chats that aren't open here, and for which something waits in another window. */
    listElsewhere: () => storage.listElsewhere().filter((key) => !opened.has(key)),
    adopt,

    /** For a chat that goes on under another key. */
    move(from: string, to: string) {
      const queue = getSnapshot(from)
      queues.delete(from)
      update(to, join(queue))
      tell(from)
    },

    async deleteQueue(key: string) {
      opened.delete(key)
      update(key, () => emptyQueue)
      await storage.adopt(key, () => {})
    },
  }
}

export const chatQueueStore = createChatQueueStore()
