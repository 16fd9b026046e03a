import { useEffect, useEffectEvent } from 'react'

/** Closes what is on the screen, unless something in it has taken the key. */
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
