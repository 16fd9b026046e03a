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
 * Gives the focus back to a text box after a click on an empty place, for people who type with an
 * input method: outside of fields the first key is lost to it. Others may want to scroll from there.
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
    document.addEventListener('compositionstart', onComposition)
    document.addEventListener('click', onClick)
    return () => {
      document.removeEventListener('compositionstart', onComposition)
      document.removeEventListener('click', onClick)
    }
  }, [inputRef, isActive])
}
