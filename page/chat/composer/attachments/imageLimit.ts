import { showErrorToast } from '../../../ui/toasts/showToast'
import { getAttachments } from './attachmentStore'

/** Limit per message for pasted, picked and captured pictures. Dropped ones don't count. */
export const maxImages = 10

export const countFreePlaces = (chat: string) =>
  Math.max(0, maxImages - getAttachments(chat).images.length)

export function showLimitError() {
  const msg = `Maximum ${maxImages} images per message`
  console.warn(msg)
  showErrorToast({ msg })
}
