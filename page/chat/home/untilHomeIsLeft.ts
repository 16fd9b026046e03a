import { useLayoutEffect } from 'react'
import { createStore } from '../../core/store'

const screen = createStore({ isDrawn: false })

/** Marks the home screen as rendered while the calling component is mounted. */
export const useDrawnHome = () =>
  useLayoutEffect(() => {
    screen.set({ isDrawn: true })
    return () => screen.set({ isDrawn: false })
  }, [])

/** Whether the current address is that of the home screen. In new windows it ends in a bare "?". */
export const isHomeWanted = () => ['', '#/'].includes(window.location.hash.replace(/\?.*/, ''))

/**
 * Resolves when another screen has replaced the home screen, or the user has returned to it before
 * that. Callers keep the home screen's input until then.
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
