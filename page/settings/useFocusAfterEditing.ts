import { useEffect, useRef } from 'react'
import { takeOverFocus } from '../ui/takeOverFocus'

/** Returns the focus to the button that an editor has replaced, once the editor closes. */
export function useFocusAfterEditing(isEditing: boolean) {
  const button = useRef<HTMLButtonElement>(null)
  const wasEditing = useRef(false)
  useEffect(() => {
    if (wasEditing.current && !isEditing) takeOverFocus(button.current)
    wasEditing.current = isEditing
  }, [isEditing])
  return button
}
