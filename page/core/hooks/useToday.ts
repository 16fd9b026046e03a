import { useSyncExternalStore } from 'react'
import { dayKey } from '../localTime'
import { subscribeToClock } from './subscribeToClock'

/** The local date as `YYYY-MM-DD`. Renders the component again when a new day begins. */
export const useToday = (): string =>
  useSyncExternalStore(subscribeToClock, () => dayKey(new Date()))
