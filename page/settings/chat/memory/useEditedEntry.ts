import { useState } from 'react'
import type { EditedEntry } from './memoryCategories'

/** Unsaved text, which survives leaving the screen. */
let unsaved: EditedEntry | undefined

/** The entry that is being edited; at most one is. */
export function useEditedEntry() {
  const [edited, setEdited] = useState(unsaved)
  function edit(next: EditedEntry | undefined) {
    unsaved = next?.text === next?.seen ? undefined : next
    setEdited(next)
  }
  return [edited, edit] as const
}
