import { showErrorToast } from '../../../ui/toasts/showToast'
import { changeAttachments, createEntryId, findChatOf, getAttachments } from './attachmentStore'

/** Limit per message for pasted, picked and captured pictures. Dropped ones don't count. */
export const maxImages = 10

export const countFreePlaces = (chat: string) =>
  Math.max(0, maxImages - getAttachments(chat).images.length)

export function showLimitError() {
  const msg = `Maximum ${maxImages} images per message`
  console.warn(msg)
  showErrorToast({ msg })
}

const tileMs = 5000

/** Shows the error as a tile among the attachments for a while. */
export function showLimitErrorTile(chat: string, count: number) {
  const id = createEntryId('error')
  const present = getAttachments(chat).images.length
  const error = `Cannot paste ${count} image(s). Maximum ${maxImages} images per message allowed. Currently have ${present}.`
  changeAttachments(chat, ({ images }) => ({
    images: [...images, { id, dataUrl: '', isLoading: false, error }],
  }))
  setTimeout(() => {
    changeAttachments(findChatOf(id, chat), ({ images }) => ({
      images: images.filter((tile) => tile.id !== id),
    }))
  }, tileMs)
}
