import { useEffect, useState } from 'react'
import {
  clampToUnit,
  collectUserMessageMarkers,
  getScrollRange,
  type ScrollMarker,
} from './scrollMarkers'

/** Limits an action to one call per animation frame. */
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

/**
 * Measuring interval: a conversation grows with every frame while it is being rendered, and
 * thousands of messages take long to measure.
 */
const measuringPauseMs = 250

/** Tracks the positions of the user's messages and the scroll progress. */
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
