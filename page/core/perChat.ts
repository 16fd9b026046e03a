import { useSyncExternalStore } from 'react'
import { AppEvents, onAppEvent } from './chat/events'
import { createListeners } from './listeners'
import { windowTexts } from './windowTexts'

interface Form<Value> {
  /** Names the entries in the storage. */
  name: string
  empty: Value
  read: (stored: string) => Value
  /** Empty for a value that isn't worth keeping. */
  write: (value: Value) => string
  /** Puts what a closed window has left to what this one has already. */
  join: (left: Value, value: Value) => Value
}

/** Storing takes long for a long text, and nobody waits for it between two keys. */
const pauseMs = 300

/**
 * Holds what waits in each chat's composer. It outlives the composer, a reload and, as far as the
 * storage has room, the window: then it waits in the next one that shows the chat.
 */
export function createPerChat<Value>({ name, empty, read, write, join }: Form<Value>) {
  const values = new Map<string, Value>()
  const listeners = createListeners()
  /** Chats whose value has changed since it was stored. */
  const unsaved = new Set<string>()
  /** What each chat's stored value leaves out, since it is kept elsewhere. */
  const withheld = new Map<string, (value: Value) => Value>()
  let timer: ReturnType<typeof setTimeout> | undefined
  const keyOf = (chat: string) => `${name}.${chat}`

  function get(chat: string): Value {
    const held = values.get(chat)
    if (held !== undefined) return held
    const stored = windowTexts.read(keyOf(chat))
    const value = stored ? read(stored) : empty
    values.set(chat, value)
    return value
  }

  function save() {
    clearTimeout(timer)
    for (const chat of unsaved) {
      const value = get(chat)
      windowTexts.write(keyOf(chat), write(withheld.get(chat)?.(value) ?? value))
    }
    unsaved.clear()
  }
  window.addEventListener('pagehide', save)

  function set(chat: string, value: Value) {
    if (get(chat) === value) return
    values.set(chat, value)
    unsaved.add(chat)
    clearTimeout(timer)
    // What has gone out must not come back.
    if (!write(value)) save()
    else timer = setTimeout(save, pauseMs)
    listeners.tell()
  }

  // The window itself keeps the value: the chat may go on in a new session.
  onAppEvent(AppEvents.SESSION_DELETED, ({ sessionId: chat }) => {
    unsaved.delete(chat)
    windowTexts.remove(keyOf(chat))
  })

  function saveNow(chat: string) {
    unsaved.add(chat)
    save()
  }

  /**
   * Takes a message that is on its way out of the storage, so that a reload doesn't bring it back.
   * The value itself stays as it is. Returns the function that stores all of it again.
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

  /** A part of the value. The selection must give the same for the same part. */
  const usePart = <Part>(chat: string, select: (value: Value) => Part): Part =>
    useSyncExternalStore(listeners.add, () => select(get(chat)))

  /** For a chat that comes on screen: takes over what closed windows have left in it. */
  const takeLeft = (chat: string) =>
    windowTexts.takeLeft(keyOf(chat), (left) => {
      set(chat, join(read(left), get(chat)))
      save()
    })

  return { get, set, usePart, takeLeft, withhold }
}
