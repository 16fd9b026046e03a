import { useLayoutEffect } from 'react'
import { createStore } from '../../core/store'

const screen = createStore({ isDrawn: false })

/** Tells the rest of the page for how long the home screen is drawn. */
export const useDrawnHome = () =>
  useLayoutEffect(() => {
    screen.set({ isDrawn: true })
    return () => screen.set({ isDrawn: false })
  }, [])

/** The window is about to show it; a new window's address ends in a bare question mark. */
export const isHomeWanted = () => ['', '#/'].includes(window.location.hash.replace(/\?.*/, ''))

/**
 * A route that has been asked for is drawn only a moment later. What the home screen shows should
 * stay until then.
 */
export function untilHomeIsLeft(): Promise<void> {
  if (!screen.get().isDrawn) return Promise.resolve()
  return new Promise((resolve) => {
    const leave = () => {
      stop()
      window.removeEventListener('pagehide', leave, { capture: true })
      resolve()
    }
    const stop = screen.subscribe(leave)
    window.addEventListener('pagehide', leave, { capture: true })
  })
}
