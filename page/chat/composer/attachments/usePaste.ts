import type { ClipboardEvent } from 'react'
import { getPastedFiles } from '../../../core/pastedFiles'
import type { TextBoxControls } from '../textBox/textBoxControls'
import { isPicture } from './attachableFiles'
import { changeAttachments, createEntryId, getAttachments } from './attachmentStore'
import { htmlToMarkdown } from './htmlToMarkdown'
import { countFreePlaces, maxImages } from './imageLimit'
import { useAddImages } from './useAddImages'

const noticeMs = 5000

/** Handles pasted pictures and HTML with links. Other text is left to the text box. */
export function usePaste(chat: string, { insert }: TextBoxControls) {
  const addImages = useAddImages(chat)
  return (event: ClipboardEvent) => {
    const pictures = getPastedFiles(event.clipboardData).filter(isPicture)
    if (pictures.length > countFreePlaces(chat)) {
      showLimitErrorTile(chat, pictures.length)
    } else if (pictures.length > 0) {
      event.preventDefault()
      addImages('img', pictures)
    } else {
      const markdown = htmlToMarkdown(event.clipboardData.getData('text/html'))
      if (!markdown) return
      event.preventDefault()
      insert(markdown)
    }
  }
}

function showLimitErrorTile(chat: string, count: number) {
  const id = createEntryId('error')
  const present = getAttachments(chat).images.length
  const error = `Cannot paste ${count} image(s). Maximum ${maxImages} images per message allowed. Currently have ${present}.`
  changeAttachments(chat, ({ images }) => ({
    images: [...images, { id, dataUrl: '', isLoading: false, error }],
  }))
  setTimeout(() => {
    changeAttachments(chat, ({ images }) => ({ images: images.filter((tile) => tile.id !== id) }))
  }, noticeMs)
}
