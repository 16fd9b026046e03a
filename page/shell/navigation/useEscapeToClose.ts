import { useEffect, useEffectEvent } from 'react'

/** Calls `onClose` on Escape, unless something on the screen has handled the key. */
export function useEscapeToClose(onClose: () => void) {
  const onEscape = useEffectEvent(onClose)
  useEffect(() => {
    function onKeyDown(event: KeyboardEvent) {
      if (event.key !== 'Escape' || event.defaultPrevented || event.isComposing) return
      event.preventDefault()
      onEscape()
    }
    document.addEventListener('keydown', onKeyDown)
    return () => document.removeEventListener('keydown', onKeyDown)
  }, [])
}
