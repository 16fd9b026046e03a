import { useEffect } from 'react'
import { stopSpeechPlayback } from './speechQueue'

/** Escape stops speech on every screen, since a reply is read on after the user has left its chat. */
export function useSpeechStopKey(): void {
  useEffect(() => {
    function onKeyDown({ key, target }: KeyboardEvent) {
      // In a dialog, Escape only closes the dialog.
      const isInDialog = target instanceof Element && target.closest('[role=dialog]')
      if (key === 'Escape' && !isInDialog) stopSpeechPlayback()
    }
    window.addEventListener('keydown', onKeyDown, { capture: true })
    return () => window.removeEventListener('keydown', onKeyDown, { capture: true })
  }, [])
}
