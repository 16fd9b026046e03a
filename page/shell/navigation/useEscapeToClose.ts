import { useEffect, useEffectEvent } from 'react'

/** The browser clears a search field on Escape. */
const isFilledSearch = (target: EventTarget | null) =>
  target instanceof HTMLInputElement && target.type === 'search' && target.value !== ''

/** Calls `onClose` on Escape, unless something on the screen has handled the key. */
export function useEscapeToClose(onClose: () => void) {
  const onEscape = useEffectEvent(onClose)
  useEffect(() => {
    function onKeyDown(event: KeyboardEvent) {
      if (event.key !== 'Escape' || event.defaultPrevented || event.isComposing) return
      if (isFilledSearch(event.target)) return
      event.preventDefault()
      onEscape()
    }
    document.addEventListener('keydown', onKeyDown)
    return () => document.removeEventListener('keydown', onKeyDown)
  }, [])
}
