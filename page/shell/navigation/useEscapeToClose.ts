import { useEffect, useEffectEvent } from 'react'
import { isComposingKey } from '../../ui/isComposingKey'

/** The browser clears a search field on Escape. */
const isFilledSearch = (target: EventTarget | null) =>
  target instanceof HTMLInputElement && target.type === 'search' && target.value !== ''

/** Whether the event is an Escape that nothing on the screen has a use for. */
export const isUnusedEscape = (event: KeyboardEvent): boolean =>
  event.key === 'Escape' &&
  !event.defaultPrevented &&
  !isComposingKey({ nativeEvent: event }) &&
  !isFilledSearch(event.target)

/** Calls `onClose` on Escape, unless something on the screen has handled the key. */
export function useEscapeToClose(onClose: () => void) {
  const onEscape = useEffectEvent(onClose)
  useEffect(() => {
    function onKeyDown(event: KeyboardEvent) {
      if (!isUnusedEscape(event)) return
      event.preventDefault()
      onEscape()
    }
    document.addEventListener('keydown', onKeyDown)
    return () => document.removeEventListener('keydown', onKeyDown)
  }, [])
}
