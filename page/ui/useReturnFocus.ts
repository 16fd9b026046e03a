import { useRef } from 'react'
import { rememberPlace } from './keepFocus'

/**
 * Props for the content of a dialog or popover. Closing it returns the focus to where it was, such as
 * a text box, instead of to its button, where the next Enter would open it again.
 */
export function useReturnFocus() {
  const goBack = useRef<() => void>(undefined)
  return {
    onOpenAutoFocus() {
      goBack.current = rememberPlace(document.activeElement)
    },
    onCloseAutoFocus(event: Event) {
      event.preventDefault()
      // The user may have clicked elsewhere, or another screen has taken the focus.
      if (document.activeElement === document.body) goBack.current?.()
    },
  }
}
