import { type ChatMessage, getPlainText, type MessageMetadata, nowInSeconds } from '../messages'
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

/**
 * The message that a chunk goes on with; none when it begins a new one. A message that the backend
 * had not named yet gets its id here.
 */
export function findMessageForChunk(
  transcript: Transcript,
  { role, id, created }: ChunkOrigin,
  userText = '',
): number | undefined {
  const { last, localSteers } = transcript
  const current = last?.role === role && last.metadata.agentVisible ? last : undefined
  if (id === undefined) return current && transcript.length - 1

  const known = transcript.find(role, id)
  if (known !== undefined) {
    localSteers.delete(id)
    return known
  }

  const isRepeated = (message: ChatMessage) => userText !== '' && getPlainText(message) === userText
  let unnamed: number | undefined
  if (current && (current.id === undefined || isRepeated(current))) unnamed = transcript.length - 1
  else if (localSteers.size > 0)
    unnamed = transcript.findLast(
      (message) => localSteers.has(message.id ?? '') && isRepeated(message),
    )
  if (unnamed !== undefined)
    transcript.update(unnamed, (message) => ({
      ...message,
      id,
      created: created ?? message.created,
    }))
  return unnamed
}
