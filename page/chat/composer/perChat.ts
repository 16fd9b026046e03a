import { useSyncExternalStore } from 'react'

interface Form<Value> {
  /** Names the entries in the window's storage. */
  name: string
  empty: Value
  read: (stored: string) => Value
  /** Empty for a value that isn't worth keeping. */
  write: (value: Value) => string
}

/**
 * Holds what waits in each chat's composer. It outlives the composer, and a reload of the window as
 * far as the storage has room.
 */
export function createPerChat<Value>({ name, empty, read, write }: Form<Value>) {
  const values = new Map<string, Value>()
  const listeners = new Set<() => void>()
  const storageKey = (chat: string) => `qem.${name}.v1.${chat}`

  function get(chat: string): Value {
    const held = values.get(chat)
    if (held !== undefined) return held
    const stored = sessionStorage.getItem(storageKey(chat))
    const value = stored ? read(stored) : empty
    values.set(chat, value)
    return value
  }

  function set(chat: string, value: Value) {
    if (get(chat) === value) return
    values.set(chat, value)
    const text = write(value)
    try {
      sessionStorage.setItem(storageKey(chat), text)
    } catch {
      // No room: then it only lasts until the next reload, and nothing older may come back.
      sessionStorage.removeItem(storageKey(chat))
    }
    for (const listener of listeners) listener()
  }

  function subscribe(listener: () => void) {
    listeners.add(listener)
    return () => {
      listeners.delete(listener)
    }
  }

  /** A part of the value. The selection must give the same for the same part. */
  const usePart = <Part>(chat: string, select: (value: Value) => Part): Part =>
    useSyncExternalStore(subscribe, () => select(get(chat)))

  return { get, set, usePart }
}
