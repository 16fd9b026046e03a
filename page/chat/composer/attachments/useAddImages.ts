import { useIntl } from 'react-intl'
import { showErrorToast } from '../../../ui/toasts/showToast'
import { chatInputMessages } from '../messages'
import { changeAttachments, getAttachments } from './attachments'
import { createEntryId, loadPicture } from './loadPicture'

/** Limit per message for pasted, picked and captured pictures. Dropped ones don't count. */
export const maxImages = 10

export const countFreePlaces = (chat: string) =>
  Math.max(0, maxImages - getAttachments(chat).images.length)

export function showLimitError() {
  const msg = `Maximum ${maxImages} images per message`
  console.warn(msg)
  showErrorToast({ msg })
}

/** Attaches pictures to a chat's next message. The caller checks the limit. */
export function useAddImages(chat: string) {
  const unreadable = useIntl().formatMessage(chatInputMessages.failedToReadImage)
  return (origin: 'img' | 'upload' | 'image', pictures: readonly (File | string)[]) => {
    const added = pictures.map((picture) => ({ picture, id: createEntryId(origin) }))
    changeAttachments(chat, ({ images }) => ({
      images: [...images, ...added.map(({ id }) => ({ id, dataUrl: '', isLoading: true }))],
    }))
    for (const { id, picture } of added) {
      void loadPicture(chat, id, picture, { unreadable, unusable: unreadable })
    }
  }
}
