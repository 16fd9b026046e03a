import { hasBackendStopped } from '../acp/windowBackend'
import { AppEvents, onAppEvent } from '../appEvents'
import { createListeners } from '../listeners'
import { type Change, join } from './queueChanges'
import { type ChatQueueState, emptyQueue } from './queueState'
import { createQueueStorage } from './storedQueues'

/**
 * Messages that the agent doesn't have yet, in a queue for each chat. A message belongs to the
 * window in which it was written. After that window has closed, the next one that opens the chat
 * takes the message over, so it is sent by one window only.
 */
export function createChatQueueStore() {
  const queues = new Map<string, ChatQueueState>()
  /** Cache of `getShown`. */
  const shown = new Map<string, ChatQueueState>()
  /** Per open chat: the change to apply to queues that are taken over from closed windows. */
  const opened = new Map<string, Change>()
  const listeners = createListeners<[key?: string]>()
  const getSnapshot = (key: string) => queues.get(key) ?? emptyQueue

  function tell(key?: string) {
    if (key === undefined) shown.clear()
    else shown.delete(key)
    listeners.tell(key)
  }

  function update(key: string, change: Change) {
    // Otherwise the messages that another window has taken over would be stored here again.
    if (hasBackendStopped()) storage.dropTaken()
    const before = getSnapshot(key)
    const queue = change(before)
    if (queue === before) return
    queues.set(key, queue)
    storage.write(queues)
    tell(key)
  }

  /** Moves what closed windows have queued in the chat `from` into this window's queue of `to`. */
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
    /** The queue that this window has to send. */
    getSnapshot,
    update,

    /** The queue with the messages of other windows, which can't be changed here. */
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

    /** Listeners get the key of the changed queue, or no key after a change in another window. */
    subscribe: listeners.add,

    /** Call when a chat opens: takes over what closed windows have queued in it. */
    async open(key: string, adapt: Change = (queue) => queue) {
      opened.set(key, adapt)
      await adopt(key, key, adapt)
    },

    /** Chats that aren't open here, but have messages queued by other windows. */
    listElsewhere: () => storage.listElsewhere().filter((key) => !opened.has(key)),
    adopt,

    /** For a chat that continues in another session. */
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

onAppEvent(AppEvents.SESSION_DELETED, ({ sessionId }) => void chatQueueStore.deleteQueue(sessionId))
