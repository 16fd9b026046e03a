import type { ImageAttachment } from '../../../core/chat/chatMessage'
import type { ChatSubmission } from '../../../core/chat/chatSubmission'
import { quoteLine } from '../../../core/consent/promptText'
import { trimMessage } from '../../../core/trimMessage'
import { type Attachments, canBeSent } from '../attachments/attachmentStore'

function toImage(dataUrl = ''): ImageAttachment[] {
  const [, mimeType, data] = dataUrl.match(/^data:([^,]*?);base64,(.*)$/s) ?? []
  return mimeType && data ? [{ mimeType, data }] : []
}

/** Quoted, because the user may not have named the files. */
const listFilePaths = ({ files }: Attachments) =>
  files.filter((file) => canBeSent(file) && !file.isImage).map(({ path }) => quoteLine(path))

/** Combines the text and the attachments, except for failed ones. */
export function buildSubmission(text: string, attachments: Attachments): ChatSubmission {
  const { images, files } = attachments
  const pictures = [...images, ...files.filter(({ isImage }) => isImage)].filter(canBeSent)
  const parts = [trimMessage(text), ...listFilePaths(attachments)].filter(Boolean)
  return {
    msg: parts.join(' '),
    images: pictures.flatMap(({ dataUrl }) => toImage(dataUrl)),
  }
}

export const hasReadyAttachment = ({ images, files }: Attachments) =>
  [...images, ...files].some(canBeSent)

export const isAnyLoading = (entries: readonly { isLoading: boolean }[]) =>
  entries.some(({ isLoading }) => isLoading)
