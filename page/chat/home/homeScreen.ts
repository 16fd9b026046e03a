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
 * Resolves when the screen that is asked for has taken the place of the home screen, whose text
 * should stay until then. Also resolves when the user asks for the home screen again before that.
 */
export function untilHomeIsLeft(): Promise<void> {
  return new Promise((resolve) => {
    const check = () => {
      if (screen.get().isDrawn && !isHomeWanted()) return
      stop()
      clearInterval(timer)
      resolve()
    }
    const stop = screen.subscribe(check)
    const timer = setInterval(check, 100)
    check()
  })
}
