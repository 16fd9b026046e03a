import { windowBackend } from '../acp/windowBackend'
import { reloadMs } from '../holdForWindow'
import { isLockHeld } from '../isLockHeld'
import { sleep } from '../sleep'
import { join } from './queueChanges'
import { readEntry, storageKey, toQueue, writeEntry } from './queueEntries'
import { type ChatQueueState, emptyQueue, isClearCommand } from './queueState'

/** Time in which every window gets to see what another has stored. */
const settlingTime = 200

/** By this the window knows its own entry again after a reload. */
const entryOfWindow = 'qem.queueOfWindow'

/**
 * A window that has crashed may have sent more than the storage knows. The conversation tells, except
 * for a command that empties it: that one waits for the user.
 */
function doubt(queue: ChatQueueState): ChatQueueState {
  const messages = queue.messages.map((message) => ({
    ...message,
    earlierCopies: message.earlierCopies ?? message.copiesWhenQueued,
    isHeldBack: message.isHeldBack || isClearCommand(message.content),
  }))
  return { ...queue, messages, paused: queue.paused || messages.some((one) => one.isHeldBack) }
}

interface Listeners {
  /** Another window has queued something, or sent it. */
  onChange: () => void
  /** Another window has closed, and may have left something. */
  onClosed: () => void
  /** Another window has taken over what this one can't send any more. */
  onTaken: (left: (key: string) => ChatQueueState) => void
}

/** The storage of one window's queues, with a view of what the others have there. */
export function createQueueStorage({ onChange, onClosed, onTaken }: Listeners) {
  const ownName = `${storageKey}.${crypto.randomUUID()}`
  // Held for as long as the window can send something, which is how the others know that it does.
  const isStopped = new Promise<void>((resolve) => {
    windowBackend.subscribe(resolve)
  })
  void navigator.locks.request(ownName, () => isStopped)
  const nameBeforeReload = sessionStorage.getItem(entryOfWindow)
  sessionStorage.setItem(entryOfWindow, ownName)

  /**
   * Does something with what a closed window has left, one after another. A window that holds its
   * own lock lives, though it may be about to reload; only its next page knows better.
   */
  async function ifClosed(name: string, action: () => Promise<void>) {
    if (name === nameBeforeReload) await navigator.locks.request(name, { mode: 'shared' }, () => {})
    else if (await isLockHeld(name)) return
    await navigator.locks.request(`${name}.left`, action)
  }

  const listOthers = () =>
    Object.keys(localStorage).filter((name) => name.startsWith(storageKey) && name !== ownName)

  /** What other windows have, open or closed. */
  let elsewhere = new Map<string, ChatQueueState>()
  function lookElsewhere() {
    elsewhere = new Map()
    for (const name of listOthers())
      for (const [key, member] of Object.entries(readEntry(name)))
        elsewhere.set(key, join(toQueue(member) ?? emptyQueue)(elsewhere.get(key) ?? emptyQueue))
    onChange()
  }

  const followed = new Set<string>()
  async function followWindow(name: string) {
    if (followed.has(name)) return
    followed.add(name)
    await navigator.locks.request(name, { mode: 'shared' }, () => {})
    await sleep(reloadMs)
    followed.delete(name)
    onClosed()
  }

  window.addEventListener('storage', ({ key: name, newValue }) => {
    if (!name?.startsWith(storageKey)) return
    if (name === ownName) return onTaken((key) => toQueue(readEntry(name)[key]) ?? emptyQueue)
    if (newValue !== null) void followWindow(name)
    lookElsewhere()
  })
  for (const name of listOthers()) void followWindow(name)
  lookElsewhere()

  return {
    write(queues: ReadonlyMap<string, ChatQueueState>) {
      const filled = [...queues].filter(([, { messages, sent }]) => messages.length + sent.length)
      const members = filled.map(([key, { inFlightIds, editedId, ...queue }]) => [key, queue])
      writeEntry(ownName, Object.fromEntries(members))
    },

    getElsewhere: (key: string) => elsewhere.get(key) ?? emptyQueue,
    listElsewhere: () => [...elsewhere.keys()],

    /** Hands over what closed windows have left of a queue. It must be stored before it goes. */
    async adopt(key: string, take: (queue: ChatQueueState) => void) {
      const takeFrom = async (name: string) => {
        const { [key]: member, ...others } = readEntry(name)
        const queue = toQueue(member)
        if (!queue) return
        take(doubt(queue))
        writeEntry(name, others)
        lookElsewhere()
        await sleep(settlingTime)
      }
      const names = listOthers().filter((name) => key in readEntry(name))
      await Promise.all(names.map((name) => ifClosed(name, () => takeFrom(name))))
    },
  }
}
