import { useIntl } from 'react-intl'
import { chatInputMessages } from '../messages'
import { changeAttachments, createEntryId } from './attachmentStore'
import { loadPicture } from './loadPicture'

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
