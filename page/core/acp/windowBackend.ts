import { createStore } from '../store'

/**
 * The process behind the window's connection. Once it has ended nothing brings it back: only a new
 * window gets a new one.
 */
export const windowBackend = createStore({ hasStopped: false })

export const hasBackendStopped = () => windowBackend.get().hasStopped
