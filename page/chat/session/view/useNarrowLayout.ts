import { useSyncExternalStore } from 'react'

const query = window.matchMedia('(max-width: 929px)')

function subscribe(onChange: () => void) {
  query.addEventListener('change', onChange)
  return () => query.removeEventListener('change', onChange)
}

/** The window has no room for controls beside a chat's title. */
export const useNarrowLayout = (): boolean => useSyncExternalStore(subscribe, () => query.matches)
