import { useEffect, useState } from 'react'
import {
  clampToUnit,
  collectUserMessageMarkers,
  getScrollRange,
  type ScrollMarker,
} from './markers'

/** Calls the function once in the next frame, however often it is asked for until then. */
function oncePerFrame(action: () => void) {
  let frame: number | undefined
  return {
    request() {
      frame ??= requestAnimationFrame(() => {
        frame = undefined
        action()
      })
    },
    cancel() {
      if (frame !== undefined) cancelAnimationFrame(frame)
    },
  }
}

/** A conversation that fills up grows with every frame, and thousands of messages take a while. */
const measuringPauseMs = 250

/** Follows where the user's messages stand and how far the view has been scrolled. */
export function useScrollMarkers(getViewport: () => HTMLElement | null, refreshKey: string) {
  const [markers, setMarkers] = useState<readonly ScrollMarker[]>([])
  const [progress, setProgress] = useState(0)

  useEffect(() => {
    const viewport = getViewport()
    if (!viewport) return
    const measure = oncePerFrame(() => setMarkers(collectUserMessageMarkers(viewport)))
    const readProgress = () =>
      setProgress(clampToUnit(viewport.scrollTop / getScrollRange(viewport)))
    const follow = oncePerFrame(readProgress)

    measure.request()
    readProgress()
    viewport.addEventListener('scroll', follow.request, { passive: true })
    let pause: ReturnType<typeof setTimeout> | undefined
    const sizes = new ResizeObserver(() => {
      pause ??= setTimeout(() => {
        pause = undefined
        measure.request()
      }, measuringPauseMs)
    })
    if (viewport.firstElementChild) sizes.observe(viewport.firstElementChild)
    return () => {
      viewport.removeEventListener('scroll', follow.request)
      sizes.disconnect()
      clearTimeout(pause)
      measure.cancel()
      follow.cancel()
    }
  }, [getViewport, refreshKey])

  return { markers, progress }
}
