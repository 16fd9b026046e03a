import {
  type ChatMessage,
  getPlainText,
  type ImageItem,
  type MessageMetadata,
  nowInSeconds,
  type TextItem,
} from '../chatMessage'
import type { Transcript } from '../transcript'

/** The message that a chunk belongs to, as far as the backend describes it. */
interface ChunkOrigin {
  role: ChatMessage['role']
  id?: string
  created?: number
}

export const newMessage = (
  { role, id, created = nowInSeconds() }: ChunkOrigin,
  metadata: Partial<MessageMetadata> = {},
): ChatMessage => ({
  id,
  role,
  created,
  content: [],
  metadata: { userVisible: true, agentVisible: true, ...metadata },
})

export const hasImage = ({ content }: ChatMessage, { data, mimeType }: ImageItem) =>
  content.some((item) => item.type === 'image' && item.data === data && item.mimeType === mimeType)

/** Whether the backend repeats this message. Compares the text, or images if there is none. */
function isRepeatedBy(message: ChatMessage, said?: TextItem | ImageItem): boolean {
  if (!said) return false
  const text = getPlainText(message)
  return said.type === 'image'
    ? text === '' && hasImage(message, said)
    : text !== '' && text === said.text
}

/**
 * Finds the message that the backend names in a chunk for the first time: the last one if it has no
 * id yet, or a message of this window that the chunk repeats.
 */
function findUnnamedMessage(
  transcript: Transcript,
  current: ChatMessage | undefined,
  userItem?: TextItem | ImageItem,
): number | undefined {
  const { localSteers, backendMessageIds } = transcript
  const isUnnamed = (message: ChatMessage) =>
    message.id === undefined ||
    (!backendMessageIds.has(message.id) && isRepeatedBy(message, userItem))
  if (current && isUnnamed(current)) return transcript.length - 1
  if (localSteers.size === 0) return undefined
  return transcript.findLast(
    (message) => localSteers.has(message.id ?? '') && isRepeatedBy(message, userItem),
  )
}

/**
 * Index of the message that a chunk continues; undefined if the chunk begins a new one. A message
 * without an id from the backend gets it here.
 */
export function findMessageForChunk(
  transcript: Transcript,
  { role, id, created }: ChunkOrigin,
  userItem?: TextItem | ImageItem,
): number | undefined {
  const { last, localSteers, backendMessageIds } = transcript
  const current = last?.role === role && last.metadata.agentVisible ? last : undefined
  if (id === undefined) return current && transcript.length - 1

  const known = transcript.find(role, id)
  if (known !== undefined) {
    localSteers.delete(id)
    return known
  }
  const unnamed = findUnnamedMessage(transcript, current, userItem)
  if (unnamed !== undefined)
    transcript.update(unnamed, (message) => ({
      ...message,
      id,
      created: created ?? message.created,
    }))
  else if (userItem) backendMessageIds.add(id)
  return unnamed
}
