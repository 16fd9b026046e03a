import { createStore } from '../store'

/** The session that the user talks to by live voice. It takes no written messages meanwhile. */
export const spokenSession = createStore<{ sessionId?: string }>({ sessionId: undefined })
