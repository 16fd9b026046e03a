import { createStore } from '../store'

/** The session in a live voice conversation. Typed messages can't be sent to it meanwhile. */
export const spokenSession = createStore<{ sessionId?: string }>({ sessionId: undefined })

/** Whether the user talks with the agent. Replies must not be read aloud by themselves meanwhile. */
export const isInLiveVoice = (): boolean => spokenSession.get().sessionId !== undefined
