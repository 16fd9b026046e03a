import { isPicture } from './attachableFiles'
import { countFreePlaces, showLimitError } from './imageLimit'
import { useAddDocuments } from './useAddDocuments'
import { useAddImages } from './useAddImages'

/** Attaches the files that the user has chosen in a file dialog. */
export function usePickedFiles(chat: string) {
  const addImages = useAddImages(chat)
  const addDocuments = useAddDocuments(chat)
  return (picked: readonly File[]) => {
    const pictures = picked.filter(isPicture)
    const room = countFreePlaces(chat)
    if (pictures.length > room) showLimitError()
    addImages('upload', pictures.slice(0, room))
    addDocuments(picked.filter((file) => !isPicture(file)))
  }
}
