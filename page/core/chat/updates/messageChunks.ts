/*
 * Merges streamed chunks of messages and thoughts into the transcript. Each chunk is first matched
 * to an existing message, or a new one is appended, and then its content is joined to that
 * message. Changes go through `Transcript.update` with new objects, because lists handed out
 * earlier still hold the old messages. The returned effects tell the store that messages changed
 * and, for some user messages, that a steer is confirmed.
 */
import type { ContentBlock, ContentChunk } from '@agentclientprotocol/sdk/unstable'
import { readUpdateMeta, type UpdateMeta } from '../../../../protocol/acpMeta'
import type { ChatMessage, ImageItem, MessageContent, TextItem } from '../chatMessage'
import type { Transcript } from '../transcript'
import { messagesChanged, type SessionEffect } from './effects'
import { findMessageForChunk, hasImage, newMessage } from './messageOfChunk'

/** Converts text and images. Other content isn't shown. */
function toItem(block: ContentBlock): TextItem | ImageItem | undefined {
  if (block.type !== 'text' && block.type !== 'image') return undefined
  const extras = { _meta: block._meta ?? undefined, annotations: block.annotations ?? undefined }
  return block.type === 'text'
    ? { type: 'text', text: block.text, ...extras }
    : { type: 'image', data: block.data, mimeType: block.mimeType, ...extras }
}

/** The backend may repeat the user's message, in whole or in part, or stream it in pieces. */
function mergeUserText(known: string, chunk: string): string {
  // With `Hello world` known, the chunk `Hello` changes nothing and `Hello world, again` replaces
  // the text. With `Hello` known, the chunk ` there` is appended.
  if (known.startsWith(chunk) || known.endsWith(chunk)) return known
  return chunk.startsWith(known) ? chunk : known + chunk
}

function addItem(message: ChatMessage, item: TextItem | ImageItem) {
  const { role, content } = message
  if (item.type === 'image') return hasImage(message, item) ? content : [...content, item]
  const [first] = content
  // User text is merged into the first item even if images follow it, so a repeated prompt doesn't
  // add a second text after them.
  if (role === 'user' && first?.type === 'text')
    return content.with(0, { ...first, text: mergeUserText(first.text, item.text) })
  // Other text continues only a text item at the very end. After a thought or an image it begins a
  // new item, which keeps the order of the stream.
  const last = content.at(-1)
  return last?.type === 'text'
    ? content.with(-1, { ...last, text: last.text + item.text })
    : [...content, item]
}

function continueMessage(
  message: ChatMessage,
  item: TextItem | ImageItem,
  { outputTokenLimitReached, fallbackContent, inference }: UpdateMeta,
): ChatMessage {
  // The fallback text is only for replies that have no content of their own.
  const dropped = outputTokenLimitReached && fallbackContent && message.content.length > 0
  // `outputTokenLimitReached` and `fallbackContent` take the values of the latest chunk, even
  // undefined ones.
  return {
    ...message,
    content: dropped ? message.content : addItem(message, item),
    metadata: {
      ...message.metadata,
      outputTokenLimitReached,
      fallbackContent: dropped ? undefined : fallbackContent,
      // Every chunk repeats the same record. Keeping the first object avoids needless renders.
      inference: message.metadata.inference ?? inference,
    },
  }
}

export function mergeMessageChunk(
  transcript: Transcript,
  role: ChatMessage['role'],
  chunk: ContentChunk,
): readonly SessionEffect[] {
  const item = toItem(chunk.content)
  if (!item) return []
  const meta = readUpdateMeta(chunk._meta)
  const origin = { role, id: chunk.messageId ?? meta.messageId, created: meta.created }
  // Only user items are passed on, to recognise messages of this window that the backend repeats.
  // A match without a backend id is given the chunk's id in this call.
  const found = findMessageForChunk(transcript, origin, role === 'user' ? item : undefined)
  const position = found ?? transcript.append(newMessage(origin, { steer: meta.steer }))
  const { id, metadata } = transcript.update(position, (message) =>
    continueMessage(message, item, meta),
  )
  // A message appended just now has nothing to confirm, hence the check of `found`. The id is read
  // after the update, so it includes one assigned by `findMessageForChunk`.
  const confirmed = found !== undefined && meta.steer && role === 'user' && metadata.steer && id
  return confirmed
    ? [...messagesChanged, { type: 'localSteerConfirmed', messageId: id }]
    : messagesChanged
}

function addThought(content: readonly MessageContent[], thinking: string) {
  const last = content.at(-1)
  // Thoughts in a row grow into one item: `A` and `B` become `AB`. Once text has come between
  // them, the next thought gets its own item.
  return last?.type === 'thinking'
    ? content.with(-1, { ...last, thinking: last.thinking + thinking })
    : [...content, { type: 'thinking' as const, thinking, signature: '' }]
}

export function mergeThoughtChunk(
  transcript: Transcript,
  chunk: ContentChunk,
): readonly SessionEffect[] {
  const { content: block } = chunk
  if (block.type !== 'text') return []
  const { messageId, created, outputTokenLimitReached, inference } = readUpdateMeta(chunk._meta)
  const origin = { role: 'assistant' as const, id: chunk.messageId ?? messageId, created }
  // `inference` is stored only when the thought begins a message. If the message exists already,
  // its record stays as it is.
  const position =
    findMessageForChunk(transcript, origin) ?? transcript.append(newMessage(origin, { inference }))
  transcript.update(position, (message) => ({
    ...message,
    content: addThought(message.content, block.text),
    metadata: { ...message.metadata, outputTokenLimitReached },
  }))
  return messagesChanged
}
