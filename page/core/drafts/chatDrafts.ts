import { useSyncExternalStore } from 'react'
import { AppEvents, onAppEvent } from '../appEvents'
import { createListeners } from '../listeners'
import { draftStorage } from './draftStorage'

interface Form<Value> {
  /** Prefix of the keys in the storage. */
  name: string
  empty: Value
  read: (stored: string) => Value
  /** Returns an empty text for a value that isn't worth storing. */
  write: (value: Value) => string
  /** Merges the value that a closed window has left into this window's own. */
  join: (left: Value, value: Value) => Value
}

/** Debounce for storing, since writing a long text takes long. */
const pauseMs = 300
/** Longest time that text waits to be stored while the user types without a pause. */
const longestWaitMs = 2000

/**
 * Holds each chat's unsent composer content. The content outlives the composer, a reload and, as
 * far as the storage has room, the window: then the next window that shows the chat takes it over.
 */
export function createChatDrafts<Value>({ name, empty, read, write, join }: Form<Value>) {
  const values = new Map<string, Value>()
  const listeners = createListeners()
  /** Chats whose value has changed since it was stored. */
  const unsaved = new Set<string>()
  /**
   * Per chat, removes the parts that must not be stored now, such as a message that is being sent.
   */
  const withheld = new Map<string, (value: Value) => Value>()
  let timer: ReturnType<typeof setTimeout> | undefined
  let longestTimer: ReturnType<typeof setTimeout> | undefined
  const keyOf = (chat: string) => `${name}.${chat}`

  function get(chat: string): Value {
    const held = values.get(chat)
    if (held !== undefined) return held
    const stored = draftStorage.read(keyOf(chat))
    const value = stored ? read(stored) : empty
    values.set(chat, value)
    return value
  }

  function save() {
    clearTimeout(timer)
    clearTimeout(longestTimer)
    longestTimer = undefined
    for (const chat of unsaved) {
      const value = get(chat)
      draftStorage.write(keyOf(chat), write(withheld.get(chat)?.(value) ?? value))
    }
    unsaved.clear()
  }
  window.addEventListener('pagehide', save)

  function set(chat: string, value: Value) {
    if (get(chat) === value) return
    values.set(chat, value)
    unsaved.add(chat)
    clearTimeout(timer)
    // Store an emptied value at once: a sent text must not come back after a reload.
    if (!write(value)) save()
    else {
      timer = setTimeout(save, pauseMs)
      longestTimer ??= setTimeout(save, longestWaitMs)
    }
    listeners.tell()
  }

  // Only the stored copy goes. The window keeps the value, as the chat may go on in a new session.
  onAppEvent(AppEvents.SESSION_DELETED, ({ sessionId: chat }) => {
    unsaved.delete(chat)
    draftStorage.remove(keyOf(chat))
  })

  function saveNow(chat: string) {
    unsaved.add(chat)
    save()
  }

  /**
   * Removes a message that is being sent from the stored copy, so that a reload doesn't bring it
   * back. The value in memory stays as it is. Returns the function that stores all of it again.
   */
  function withhold(chat: string, removeSent: (value: Value) => Value): () => void {
    if (withheld.has(chat)) return () => {}
    withheld.set(chat, removeSent)
    saveNow(chat)
    return () => {
      withheld.delete(chat)
      saveNow(chat)
    }
  }

  /** Subscribes to a part of the value. `select` must return the same object for the same value. */
  const usePart = <Part>(chat: string, select: (value: Value) => Part): Part =>
    useSyncExternalStore(listeners.add, () => select(get(chat)))

  /** Takes over what closed windows have left in the chat. To be called when the chat is shown. */
  const takeLeft = (chat: string) =>
    draftStorage.takeLeft(keyOf(chat), (left) => {
      set(chat, join(read(left), get(chat)))
      save()
    })

  return { get, set, usePart, takeLeft, withhold }
}
