import { useEffect } from 'react'
import { useHostEvent } from '../../core/hooks/useHostEvent'
import { isUnusedEscape } from '../../shell/navigation/useEscapeToClose'

const markDocument = (fullscreen: boolean) =>
  document.documentElement.classList.toggle('qem-fullscreen', fullscreen)

/** Marks the document in full screen, for styles, and leaves full screen on Escape. */
export function FullscreenClassSync() {
  useHostEvent('fullscreen-change', (_event, fullscreen) => markDocument(fullscreen))
  useEffect(() => {
    hostBridge.getIsFullScreen().then(markDocument, () => {})
  }, [])
  useEffect(() => {
    function onKeyDown(event: KeyboardEvent) {
      if (isUnusedEscape(event)) void hostBridge.exitFullscreen()
    }
    // Listens on the window, so that open dialogs and menus can handle Escape first.
    window.addEventListener('keydown', onKeyDown)
    return () => window.removeEventListener('keydown', onKeyDown)
  }, [])
  return null
}
