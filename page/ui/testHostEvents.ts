import { vi } from 'vitest'

/** Stubs a host without any members but its events. Returns a function that sends one of them. */
export function stubHostEvents(): (name: string) => void {
  const listeners = new Map<string, () => void>()
  const on = (name: string, listener: () => void) => listeners.set(name, listener)
  vi.stubGlobal('hostBridge', { on, off: (name: string) => listeners.delete(name) })
  return (name) => listeners.get(name)?.()
}
