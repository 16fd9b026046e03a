import { useIntl } from 'react-intl'
import { chatInputMessages } from '../messages'
import { describeFile, isPicture } from './attachableFiles'
import { changeAttachments } from './attachmentStore'
import { countFreePlaces, showLimitError } from './imageLimit'
import { useAddImages } from './useAddImages'

/** Attaches the files that the user has chosen in a file dialog. */
export function usePickedFiles(chat: string) {
  const pathUnavailable = useIntl().formatMessage(chatInputMessages.filePathUnavailable)
  const addImages = useAddImages(chat)
  return (picked: readonly File[]) => {
    const pictures = picked.filter(isPicture)
    const room = countFreePlaces(chat)
    if (pictures.length > room) showLimitError()
    addImages('upload', pictures.slice(0, room))

    const documents = picked.filter((file) => !isPicture(file))
    const entries = documents.map((file) => describeFile('picked', file, () => pathUnavailable))
    changeAttachments(chat, ({ files }) => ({ files: [...files, ...entries] }))
  }
}
