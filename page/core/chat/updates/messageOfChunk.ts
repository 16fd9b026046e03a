import {
  type ChatMessage,
  getPlainText,
  type ImageItem,
  type MessageMetadata,
  nowInSeconds,
  type TextItem,
} from '../messages'
import type { Transcript } from '../transcript'

/** What the backend tells of the message that a chunk belongs to. */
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

/** A message of this window is known again by its text, or by its images when it has none. */
function isRepeatedBy(message: ChatMessage, said?: TextItem | ImageItem): boolean {
  if (!said) return false
  const text = getPlainText(message)
  return said.type === 'image'
    ? text === '' && hasImage(message, said)
    : text !== '' && text === said.text
}

/**
 * The message that a chunk goes on with; none when it begins a new one. A message that the backend
 * had not named yet gets its id here.
 */
export function findMessageForChunk(
  transcript: Transcript,
  { role, id, created }: ChunkOrigin,
  userItem?: TextItem | ImageItem,
): number | undefined {
  const { last, localSteers, toldByBackend } = transcript
  const current = last?.role === role && last.metadata.agentVisible ? last : undefined
  if (id === undefined) return current && transcript.length - 1

  const known = transcript.find(role, id)
  if (known !== undefined) {
    localSteers.delete(id)
    return known
  }

  const isUnnamed = (message: ChatMessage) =>
    message.id === undefined || (!toldByBackend.has(message.id) && isRepeatedBy(message, userItem))
  let unnamed: number | undefined
  if (current && isUnnamed(current)) unnamed = transcript.length - 1
  else if (localSteers.size > 0)
    unnamed = transcript.findLast(
      (message) => localSteers.has(message.id ?? '') && isRepeatedBy(message, userItem),
    )
  if (unnamed !== undefined)
    transcript.update(unnamed, (message) => ({
      ...message,
      id,
      created: created ?? message.created,
    }))
  else if (userItem) toldByBackend.add(id)
  return unnamed
}
