import { useEffect } from 'react'
import { useHostEvent } from '../../core/useHostEvent'

const markDocument = (fullscreen: boolean) =>
  document.documentElement.classList.toggle('qem-fullscreen', fullscreen)

/** Lets styles know of the full screen, and lets Escape leave it. */
export function FullscreenClassSync() {
  useHostEvent('fullscreen-change', (_event, fullscreen) => markDocument(fullscreen))
  useEffect(() => {
    hostBridge.getIsFullScreen().then(markDocument, () => {})
  }, [])
  useEffect(() => {
    function onKeyDown(event: KeyboardEvent) {
      if (event.key !== 'Escape' || event.defaultPrevented || event.isComposing) return
      void hostBridge.exitFullscreen()
    }
    // On the window, so that whatever is open within the document can take the key first.
    window.addEventListener('keydown', onKeyDown)
    return () => window.removeEventListener('keydown', onKeyDown)
  }, [])
  return null
}
