import { useSyncExternalStore } from 'react'
import { dayKey } from '../localTime'

function lookEveryMinute(look: () => void) {
  const timer = setInterval(look, 60_000)
  return () => clearInterval(timer)
}

/** The local date as `YYYY-MM-DD`. Renders the component again when a new day begins. */
export const useToday = (): string =>
  useSyncExternalStore(lookEveryMinute, () => dayKey(new Date()))
