import { createStore } from '../store'

/** The session in a live voice conversation. Typed messages can't be sent to it meanwhile. */
export const spokenSession = createStore<{ sessionId?: string }>({ sessionId: undefined })

/** Whether the user is dictating in this window. */
export const dictation = createStore({ isOn: false })

/**
 * Whether the user talks with the agent or dictates. Replies must not be read aloud by themselves
 * meanwhile, since the microphone would pick them up.
 */
export const isMicrophoneOn = (): boolean =>
  spokenSession.get().sessionId !== undefined || dictation.get().isOn
