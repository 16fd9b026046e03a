import { useEffect } from 'react'

const applicationName = 'Qem'

/** Puts the name of the current screen into the window's title. */
export function useWindowTitle(name?: string): void {
  useEffect(() => {
    if (!name) return
    document.title = `${name} – ${applicationName}`
    return () => {
      document.title = applicationName
    }
  }, [name])
}
