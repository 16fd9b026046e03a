import type { Input } from 'electron'
import { acceleratorChord, inputChord } from './accelerator'
import { trace } from './trace'

const callbacks = new Map<string, () => void>()

/** Runs the shortcut's callback. Returns false when no such shortcut is registered. */
export function pressShortcut(chord: string): boolean {
  const callback = callbacks.get(chord)
  callback?.()
  return callback !== undefined
}

/** Global shortcuts work only while a window of the application has the focus. */
export const pressShortcutKeys = (input: Input): boolean => pressShortcut(inputChord(input))

export const globalShortcut = {
  register(accelerator: string, callback: () => void): boolean {
    trace('globalShortcut.register', accelerator)
    const chord = acceleratorChord(accelerator)
    if (callbacks.has(chord)) return false
    callbacks.set(chord, callback)
    return true
  },
  unregisterAll(): void {
    callbacks.clear()
  },
}
