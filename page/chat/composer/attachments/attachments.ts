import { z } from 'zod'
import { createPerChat } from '../../../core/perChat'

/** A pasted, picked or captured image. */
const imageTile = z.object({
  id: z.string(),
  /** Small enough to be sent. Empty until it has been read, and after a failure. */
  dataUrl: z.string(),
  isLoading: z.boolean(),
  error: z.string().optional(),
})

const droppedFile = z.object({
  id: z.string(),
  /** Empty when the platform gives none. */
  path: z.string(),
  name: z.string(),
  /** The media type, if the platform knows it. */
  type: z.string(),
  isImage: z.boolean(),
  isLoading: z.boolean(),
  error: z.string().optional(),
  /** Of an image, once it has been read. */
  dataUrl: z.string().optional(),
})

const schema = z.object({
  images: z.array(imageTile).readonly(),
  files: z.array(droppedFile).readonly(),
})

/** A file that was dropped, or a picked one that isn't an image. */
export type DroppedFile = z.output<typeof droppedFile>
/** What goes out with a chat's next message. */
export type Attachments = z.output<typeof schema>

export const noAttachments: Attachments = { images: [], files: [] }

export const canBeSent = ({ isLoading, error }: { isLoading: boolean; error?: string }) =>
  !isLoading && !error

const attachments = createPerChat<Attachments>({
  name: 'attachments',
  empty: noAttachments,
  read: (stored) => schema.catch(noAttachments).parse(JSON.parse(stored)),
  write({ images, files }) {
    const kept = { images: images.filter(canBeSent), files: files.filter(canBeSent) }
    return kept.images.length + kept.files.length > 0 ? JSON.stringify(kept) : ''
  },
  join: (left, now) => ({
    images: [...left.images, ...now.images],
    files: [...left.files, ...now.files],
  }),
})

export const { get: getAttachments, usePart: useAttachmentsPart } = attachments
export const takeLeftAttachments = attachments.takeLeft

export const useAttachments = (chat: string) => useAttachmentsPart(chat, (all) => all)

/** Work that ends late changes entries by their id, so that what has gone meanwhile stays gone. */
export function changeAttachments(
  chat: string,
  change: (now: Attachments) => Partial<Attachments>,
) {
  const now = getAttachments(chat)
  attachments.set(chat, { ...now, ...change(now) })
}

const removeSent =
  (sent: Attachments) =>
  ({ images, files }: Attachments): Attachments => ({
    images: images.filter((image) => !sent.images.includes(image)),
    files: files.filter((file) => !sent.files.includes(file)),
  })

/** For those that have gone out: what has been attached since then stays. */
export const clearAttachments = (chat: string, sent: Attachments) =>
  changeAttachments(chat, removeSent(sent))

/** For those that are on their way, and still shown. Returns the function that ends it. */
export const withholdAttachments = (chat: string, sent: Attachments) =>
  attachments.withhold(chat, removeSent(sent))
