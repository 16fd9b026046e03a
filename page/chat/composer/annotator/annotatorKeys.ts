import type { KeyboardEvent } from 'react'
import { isComposingKey } from '../../../ui/isComposingKey'
import { letterOf } from '../../../ui/letterOf'
import type { Drawing } from './drawing'

type Command = 'cancel' | 'confirm' | 'undo' | 'redo'

/** Maps a key press to a command of the annotator. */
export function findCommand(event: KeyboardEvent, { entry }: Drawing): Command | undefined {
  if (isComposingKey(event)) return undefined
  if (event.key === 'Escape') return 'cancel'
  if (!event.ctrlKey && !event.metaKey) return undefined
  if (event.key === 'Enter') return 'confirm'
  // While the user writes a text, Ctrl+Z undoes typing and not the last annotation.
  if (letterOf(event) !== 'z' || entry?.text) return undefined
  return event.shiftKey ? 'redo' : 'undo'
}
