import { createStore } from '../store'

/** The session in a live voice conversation. Typed messages can't be sent to it meanwhile. */
export const spokenSession = createStore<{ sessionId?: string }>({ sessionId: undefined })
