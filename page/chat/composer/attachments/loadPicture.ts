import { downscaleImageDataUrl } from '../../../core/chat/downscaleImage'
import { getErrorMessage } from '../../../core/errors'
import { changeAttachments } from './attachments'

/** A picture that browsers can read. Others, such as TIFF scans, are attached as files. */
export const isPicture = ({ type }: { type: string }) =>
  /^image\/(png|jpeg|gif|webp|avif|bmp|svg\+xml|x-icon|vnd\.microsoft\.icon)$/.test(type)

export const createEntryId = (origin: string) =>
  `${origin}-${Date.now()}-${Math.random().toString(36).slice(2)}`

function readDataUrl(file: File): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}

/** What the user is told when a picture can't be read, and when it can't be made smaller. */
interface Complaints {
  unreadable: string
  unusable: string
}

async function readPicture(picture: File | string, complaints: Complaints): Promise<string> {
  const complain = (text: string) => (cause: unknown) => {
    throw new Error(text, { cause })
  }
  const source =
    typeof picture === 'string'
      ? picture
      : await readDataUrl(picture).catch(complain(complaints.unreadable))
  return downscaleImageDataUrl(source).catch(complain(complaints.unusable))
}

/** Fills the entry that waits for a picture. One that was removed meanwhile stays away. */
export async function loadPicture(
  chat: string,
  id: string,
  picture: File | string,
  complaints: Complaints,
) {
  const result = await readPicture(picture, complaints).then(
    (dataUrl) => ({ dataUrl }),
    (error: unknown) => {
      console.error(error)
      return { error: getErrorMessage(error) }
    },
  )
  const fill = <Entry extends { id: string }>(entry: Entry) =>
    entry.id === id ? { ...entry, ...result, isLoading: false } : entry
  changeAttachments(chat, ({ images, files }) => ({
    images: images.map(fill),
    files: files.map(fill),
  }))
}
