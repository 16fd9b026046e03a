import { windowBackend } from '../acp/windowBackend'
import { reloadMs } from '../holdForWindow'
import { isLockHeld } from '../isLockHeld'
import { untilBackendsRest } from '../session/untilBackendsRest'
import { sleep } from '../sleep'
import { holdBackAll, join } from './queueChanges'
import { readEntry, storageKey, toQueue, writeEntry } from './queueEntries'
import { type ChatQueueState, chatQueueKey, emptyQueue, isClearCommand } from './queueState'

/** Time until all windows have noticed a change of the storage. */
const storageSyncMs = 200

/** Session storage key under which a reloaded page finds the name of its previous entry. */
const entryOfWindow = 'qem.queueOfWindow'

/**
 * A crashed window may already have sent messages that the storage lists as queued. The
 * conversation shows which, by their number of copies. Only `/clear` leaves no copy there, so it
 * waits for the user.
 */
function markUnconfirmed(queue: ChatQueueState): ChatQueueState {
  const messages = queue.messages.map((message) => ({
    ...message,
    earlierCopies: message.earlierCopies ?? message.copiesWhenQueued ?? null,
    isHeldBack: message.isHeldBack || isClearCommand(message.content),
  }))
  return { ...queue, messages, paused: queue.paused || messages.some((one) => one.isHeldBack) }
}

interface Listeners {
  /** Another window has queued or sent a message. */
  onChange: () => void
  /** Another window has closed, and may have left messages. */
  onClosed: () => void
  /** Another window has taken over messages that this one can't send now. `left` has the rest. */
  onTaken: (left: (key: string) => ChatQueueState) => void
}

/** Stores this window's queues, and reads those of the others. */
export function createQueueStorage({ onChange, onClosed, onTaken }: Listeners) {
  const ownName = `${storageKey}.${crypto.randomUUID()}`
  // While this window holds the lock, the others know that it can still send its messages.
  const isStopped = new Promise<void>((resolve) => {
    windowBackend.subscribe(resolve)
  })
  void navigator.locks.request(ownName, () => isStopped)
  const nameBeforeReload = sessionStorage.getItem(entryOfWindow)
  sessionStorage.setItem(entryOfWindow, ownName)

  /**
   * Runs an action on another window's entry if that window has closed, which its lock shows. Only
   * one window at a time does this. After a reload, the lock of this window's previous page may
   * still be held for a moment, so it is waited for.
   */
  async function ifClosed(name: string, key: string, action: () => Promise<void>) {
    if (name === nameBeforeReload) await navigator.locks.request(name, { mode: 'shared' }, () => {})
    else {
      if (await isLockHeld(name)) return
      // A window that reloads during a turn has no lock for a moment, and soon wants its queue back.
      if (key !== chatQueueKey(null)) await untilBackendsRest(key)
    }
    await navigator.locks.request(`${name}.left`, action)
  }

  const listOthers = () =>
    Object.keys(localStorage).filter((name) => name.startsWith(storageKey) && name !== ownName)

  /** Queues of all other windows, open or closed, by chat. */
  let elsewhere = new Map<string, ChatQueueState>()
  function lookElsewhere() {
    elsewhere = new Map()
    for (const name of listOthers())
      for (const [key, member] of Object.entries(readEntry(name)))
        elsewhere.set(key, join(toQueue(member) ?? emptyQueue)(elsewhere.get(key) ?? emptyQueue))
    onChange()
  }

  /** Text of this window's entry as it was last written or read here. */
  let ownText = localStorage.getItem(ownName)
  function dropTaken() {
    const text = localStorage.getItem(ownName)
    if (text === ownText) return
    ownText = text
    onTaken((key) => toQueue(readEntry(ownName)[key]) ?? emptyQueue)
  }

  const followed = new Set<string>()
  /** Entries of windows that were open lately: their messages still go out by themselves. */
  const seenOpen = new Set([nameBeforeReload])
  async function followWindow(name: string) {
    if (followed.has(name)) return
    followed.add(name)
    if (await isLockHeld(name)) seenOpen.add(name)
    await navigator.locks.request(name, { mode: 'shared' }, () => {})
    await sleep(reloadMs)
    followed.delete(name)
    onClosed()
  }

  window.addEventListener('storage', ({ key: name, newValue }) => {
    if (!name?.startsWith(storageKey)) return
    if (name === ownName) return dropTaken()
    if (newValue !== null) void followWindow(name)
    lookElsewhere()
  })
  for (const name of listOthers()) void followWindow(name)
  lookElsewhere()

  return {
    write(queues: ReadonlyMap<string, ChatQueueState>) {
      const filled = [...queues].filter(([, { messages, sent }]) => messages.length + sent.length)
      const members = filled.map(([key, { inFlightIds, editedId, ...queue }]) => {
        // Whoever takes the queue over must not send the text that was being corrected.
        return [key, { ...queue, paused: queue.paused || editedId !== null }]
      })
      writeEntry(ownName, Object.fromEntries(members))
      ownText = localStorage.getItem(ownName)
    },

    /** Drops messages that another window has just taken over, before its event arrives. */
    dropTaken,

    getElsewhere: (key: string) => elsewhere.get(key) ?? emptyQueue,
    listElsewhere: () => [...elsewhere.keys()],

    /** Passes what closed windows have queued in a chat to `take`, which must store it at once. */
    async adopt(key: string, take: (queue: ChatQueueState) => void) {
      const takeFrom = async (name: string) => {
        const { [key]: member, ...others } = readEntry(name)
        const queue = toQueue(member)
        if (!queue) return
        take(markUnconfirmed(seenOpen.has(name) ? queue : holdBackAll(queue)))
        writeEntry(name, others)
        lookElsewhere()
        await sleep(storageSyncMs)
      }
      const names = listOthers().filter((name) => key in readEntry(name))
      await Promise.all(names.map((name) => ifClosed(name, key, () => takeFrom(name))))
    },
  }
}
