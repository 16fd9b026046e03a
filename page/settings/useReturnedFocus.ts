import { useEffect, useRef } from 'react'
import { takeOverFocus } from '../ui/takeOverFocus'

/** For a button that gives its place to an editor: it has the focus again once that has gone. */
export function useReturnedFocus(isEditing: boolean) {
  const button = useRef<HTMLButtonElement>(null)
  const wasEditing = useRef(false)
  useEffect(() => {
    if (wasEditing.current && !isEditing) takeOverFocus(button.current)
    wasEditing.current = isEditing
  }, [isEditing])
  return button
}
