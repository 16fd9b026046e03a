import { moveAttachments } from './attachments/attachmentStore'
import { moveDraft } from './drafts'

/** Moves the unsent text and attachments to the chat that continues the old one. */
export function moveUnsent(from: string, to: string) {
  moveDraft(from, to)
  moveAttachments(from, to)
}
