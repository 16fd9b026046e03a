import type { KeyboardEvent } from 'react'
import type { Drawing } from './drawing'

type Command = 'cancel' | 'confirm' | 'undo' | 'redo'

/** What a key asks of the annotator as a whole. */
export function findCommand(event: KeyboardEvent, { entry }: Drawing): Command | undefined {
  if (event.nativeEvent.isComposing) return undefined
  if (event.key === 'Escape') return 'cancel'
  if (!event.ctrlKey && !event.metaKey) return undefined
  if (event.key === 'Enter') return 'confirm'
  // Whoever corrects a text wants the letters back, not the arrow that was drawn before it.
  if (event.key.toLowerCase() !== 'z' || entry?.text) return undefined
  return event.shiftKey ? 'redo' : 'undo'
}
