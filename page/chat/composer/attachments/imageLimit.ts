import { showErrorToast } from '../../../ui/toasts/showToast'
import { changeAttachments, createEntryId, findChatOf, getAttachments } from './attachmentStore'

/** Limit per message for pasted, picked and captured pictures. Dropped ones don't count. */
const maxImages = 10

/** Without failed ones, which aren't sent. */
const countImages = (chat: string) =>
  getAttachments(chat).images.filter(({ error }) => !error).length

export const countFreePlaces = (chat: string) => Math.max(0, maxImages - countImages(chat))

export function showLimitError() {
  const msg = `Maximum ${maxImages} images per message`
  console.warn(msg)
  showErrorToast({ msg })
}

const tileMs = 5000

/** Shows the error as a tile among the attachments for a while. */
export function showLimitErrorTile(chat: string, count: number) {
  const id = createEntryId('error')
  const error = `Cannot paste ${count} image(s). Maximum ${maxImages} images per message allowed. Currently have ${countImages(chat)}.`
  changeAttachments(chat, ({ images }) => ({
    images: [...images, { id, dataUrl: '', isLoading: false, error }],
  }))
  setTimeout(() => {
    changeAttachments(findChatOf(id, chat), ({ images }) => ({
      images: images.filter((tile) => tile.id !== id),
    }))
  }, tileMs)
}
