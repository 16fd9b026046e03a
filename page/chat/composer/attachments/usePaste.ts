import type { ClipboardEvent } from 'react'
import { getPastedFiles } from '../../../core/pastedFiles'
import type { TextBoxControls } from '../textBox/textBoxControls'
import { isPicture } from './attachableFiles'
import { htmlToMarkdown } from './htmlToMarkdown'
import { countFreePlaces, showLimitErrorTile } from './imageLimit'
import { useAddDocuments } from './useAddDocuments'
import { useAddImages } from './useAddImages'

/** Handles pasted files and HTML with links. Other text is left to the text box. */
export function usePaste(chat: string, { insert }: TextBoxControls) {
  const addImages = useAddImages(chat)
  const addDocuments = useAddDocuments(chat)
  return (event: ClipboardEvent) => {
    const files = getPastedFiles(event.clipboardData)
    const pictures = files.filter(isPicture)
    if (pictures.length > countFreePlaces(chat)) {
      showLimitErrorTile(chat, pictures.length)
    } else if (files.length > 0) {
      event.preventDefault()
      addImages('img', pictures)
      addDocuments(files.filter((file) => !isPicture(file)))
    } else {
      const markdown = htmlToMarkdown(event.clipboardData.getData('text/html'))
      if (!markdown) return
      event.preventDefault()
      insert(markdown)
    }
  }
}
