import { downscaleImageDataUrl } from '../../../core/chat/downscaleImage'
import { getErrorMessage } from '../../../core/errors'
import { changeAttachments, findChatOf } from './attachmentStore'

function readDataUrl(file: File): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}

/** Messages for a picture that can't be read, and for one that can't be scaled down. */
interface ErrorTexts {
  unreadable: string
  unusable: string
}

async function readPicture(picture: File | string, errorTexts: ErrorTexts): Promise<string> {
  const failWith = (text: string) => (cause: unknown) => {
    throw new Error(text, { cause })
  }
  const source =
    typeof picture === 'string'
      ? picture
      : await readDataUrl(picture).catch(failWith(errorTexts.unreadable))
  return downscaleImageDataUrl(source).catch(failWith(errorTexts.unusable))
}

/** Loads a picture into its attachment entry, unless the user has removed the entry meanwhile. */
export async function loadPicture(
  chat: string,
  id: string,
  picture: File | string,
  errorTexts: ErrorTexts,
) {
  const result = await readPicture(picture, errorTexts).then(
    (dataUrl) => ({ dataUrl }),
    (error: unknown) => {
      console.error(error)
      return { error: getErrorMessage(error) }
    },
  )
  const fill = <Entry extends { id: string }>(entry: Entry) =>
    entry.id === id ? { ...entry, ...result, isLoading: false } : entry
  changeAttachments(findChatOf(id, chat), ({ images, files }) => ({
    images: images.map(fill),
    files: files.map(fill),
  }))
}
