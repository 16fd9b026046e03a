import { type RefObject, useEffect } from 'react'
import { focusUnasked } from '../unaskedFocus'

/** Whether the user has typed with an input method in this window. */
let usesInputMethod = false

/** Whether a click hit neither text, which may be about to be selected, nor a control. */
function isOnEmptyPlace({ target }: MouseEvent): boolean {
  const { activeElement } = document
  if (activeElement instanceof HTMLElement && activeElement.tabIndex >= 0) return false
  const parts = target instanceof Element ? [...target.childNodes] : []
  return !parts.some((part) => part instanceof Text && part.data.trim())
}

/**
 * Whether a press hits a button that may leave the focus where it is. The focus moves on from those
 * that open another screen, and a draggable row needs the press to be dragged.
 */
const isOnButton = ({ target }: MouseEvent) =>
  target instanceof Element &&
  target.closest('button') !== null &&
  !target.closest('[draggable=true], [data-opens-screen]')

/**
 * Lets the user go on typing after a click. A text box with the focus keeps it when a button is
 * clicked: on the button, the next Enter would press it again instead of sending. People who type
 * with an input method also get the focus back after a click on an empty place, since outside of
 * fields the first key is lost to it. Others may want to scroll from there.
 */
export function useClickToFocus(inputRef: RefObject<HTMLElement | null>, isActive: boolean) {
  useEffect(() => {
    if (!isActive) return
    const onComposition = () => {
      usesInputMethod = true
    }
    const onClick = (event: MouseEvent) => {
      if (usesInputMethod && isOnEmptyPlace(event)) focusUnasked(inputRef.current)
    }
    const onMouseDown = (event: MouseEvent) => {
      if (document.activeElement === inputRef.current && isOnButton(event)) event.preventDefault()
    }
    document.addEventListener('compositionstart', onComposition)
    document.addEventListener('mousedown', onMouseDown)
    document.addEventListener('click', onClick)
    return () => {
      document.removeEventListener('compositionstart', onComposition)
      document.removeEventListener('mousedown', onMouseDown)
      document.removeEventListener('click', onClick)
    }
  }, [inputRef, isActive])
}
