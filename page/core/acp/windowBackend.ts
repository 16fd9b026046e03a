import { createStore } from '../store'

/** State of the backend process. A stopped one is never restarted: the user needs a new window. */
export const windowBackend = createStore({ hasStopped: false })

export const hasBackendStopped = () => windowBackend.get().hasStopped
