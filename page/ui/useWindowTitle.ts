import { useEffect } from 'react'

const applicationName = 'Qem'

/** Names the window after what it shows, for people who find windows by their names. */
export function useWindowTitle(name?: string): void {
  useEffect(() => {
    if (!name) return
    document.title = `${name} – ${applicationName}`
    return () => {
      document.title = applicationName
    }
  }, [name])
}
