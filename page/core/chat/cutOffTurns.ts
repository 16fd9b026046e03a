import { createStore } from '../store'

/**
 * Turns that a broken connection has cut off and that are to be brought to their end, by session.
 * `exhausted` when only the user can do that any more. Nothing else is sent by itself meanwhile.
 */
export const cutOffTurns = createStore<Record<string, 'resuming' | 'exhausted' | undefined>>({})
