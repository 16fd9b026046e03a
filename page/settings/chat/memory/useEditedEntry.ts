import { useState } from 'react'
import type { EditedEntry } from './memoryCategories'

/** What was typed and is neither stored nor given up: it outlives a look at another screen. */
let unsaved: EditedEntry | undefined

/** The entry that is in its editor. Only one is at a time. */
export function useEditedEntry() {
  const [edited, setEdited] = useState(unsaved)
  function edit(next: EditedEntry | undefined) {
    unsaved = next?.text === next?.seen ? undefined : next
    setEdited(next)
  }
  return [edited, edit] as const
}
