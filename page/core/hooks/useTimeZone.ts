import { useSyncExternalStore } from 'react'
import { subscribeToClock } from './subscribeToClock'

/**
 * The computer's time zone, undefined if it is unknown. Renders the component again when the computer
 * has travelled to another one.
 */
export const useTimeZone = (): string | undefined =>
  useSyncExternalStore(subscribeToClock, () => Intl.DateTimeFormat().resolvedOptions().timeZone)
