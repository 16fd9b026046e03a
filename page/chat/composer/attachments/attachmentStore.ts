import { z } from 'zod'
import { createChatDrafts } from '../../../core/drafts/chatDrafts'

/** A pasted, picked or captured image. */
const imageTile = z.object({
  id: z.string(),
  /** Scaled down for sending. Empty while loading and after an error. */
  dataUrl: z.string(),
  isLoading: z.boolean(),
  error: z.string().optional(),
})

const droppedFile = z.object({
  id: z.string(),
  /** Path on disk; empty when the runtime doesn't know it. */
  path: z.string(),
  name: z.string(),
  /** Media type; empty when unknown. */
  type: z.string(),
  isImage: z.boolean(),
  isLoading: z.boolean(),
  error: z.string().optional(),
  /** Scaled-down image; undefined for other files and while loading. */
  dataUrl: z.string().optional(),
})

const schema = z.object({
  images: z.array(imageTile).readonly(),
  files: z.array(droppedFile).readonly(),
})

/** A dropped file, or a picked file that isn't an image. */
export type DroppedFile = z.output<typeof droppedFile>
/** Attachments of a chat's next message. */
export type Attachments = z.output<typeof schema>

export const noAttachments: Attachments = { images: [], files: [] }

export const createEntryId = (origin: string) =>
  `${origin}-${Date.now()}-${Math.random().toString(36).slice(2)}`

export const canBeSent = ({ isLoading, error }: { isLoading: boolean; error?: string }) =>
  !isLoading && !error

const onlyReady = ({ images, files }: Attachments): Attachments => ({
  images: images.filter(canBeSent),
  files: files.filter(canBeSent),
})

const attachments = createChatDrafts<Attachments>({
  name: 'attachments',
  empty: noAttachments,
  read: (stored) => schema.catch(noAttachments).parse(JSON.parse(stored)),
  write(all) {
    const kept = onlyReady(all)
    return kept.images.length + kept.files.length > 0 ? JSON.stringify(kept) : ''
  },
  join: (left, now) => ({
    images: [...left.images, ...now.images],
    files: [...left.files, ...now.files],
  }),
})

export const { get: getAttachments, usePart: useAttachmentsPart } = attachments
export const takeLeftAttachments = attachments.takeLeft

/** Attachments that can be sent, without failed ones. */
export const getReadyAttachments = (chat: string) => onlyReady(getAttachments(chat))

export const useAttachments = (chat: string) => useAttachmentsPart(chat, (all) => all)

/** Async callers must find their entries by id, since the user may have removed them meanwhile. */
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

/** Removes sent attachments and keeps those added since. */
export const clearAttachments = (chat: string, sent: Attachments) =>
  changeAttachments(chat, removeSent(sent))

/** Chats to which attachments have moved while they were loading, by their ids. */
const movedTo = new Map<string, string>()
export const findChatOf = (id: string, addedTo: string) => movedTo.get(id) ?? addedTo

/** Moves all attachments to another chat, also failed ones and those that are still loading. */
export function moveAttachments(from: string, to: string) {
  const { images, files } = getAttachments(from)
  if (images.length + files.length === 0) return
  for (const { id } of [...images, ...files]) movedTo.set(id, to)
  clearAttachments(from, { images, files })
  changeAttachments(to, (now) => ({
    images: [...now.images, ...images],
    files: [...now.files, ...files],
  }))
}

/**
 * Keeps attachments on screen while they are being sent, but not in storage, where a reload would
 * bring them back. Returns a function that ends this.
 */
export const withholdAttachments = (chat: string, sent: Attachments) =>
  attachments.withhold(chat, removeSent(sent))
