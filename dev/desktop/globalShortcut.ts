import type { Input } from 'electron'
import { acceleratorChord, inputChord } from './accelerator'
import { trace } from './trace'

const callbacks = new Map<string, () => void>()

/** Answers whether the shortcut was registered. */
export function pressShortcut(chord: string): boolean {
  const callback = callbacks.get(chord)
  callback?.()
  return callback !== undefined
}

/** Keys reach the application only while one of its windows has the focus. */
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
