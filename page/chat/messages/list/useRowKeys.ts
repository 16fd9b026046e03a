import { useState } from 'react'
import { type ChatMessage, getPlainText } from '../../../core/chat/chatMessage'

interface KeyedRows {
  messages: readonly ChatMessage[]
  keys: readonly string[]
}

const nameOf = ({ role, id, created }: ChatMessage, index: number) =>
  `${role}-${id ?? `${index}-${created}`}`

/**
 * Keeps the React key of a message when it gets the backend's id after sending. With a new key its
 * row would be mounted again and flicker.
 */
export function keepRowKeys(before: KeyedRows, messages: readonly ChatMessage[]): string[] {
  const known = new Map(
    before.messages.map((message, index) => [nameOf(message, index), before.keys[index]]),
  )
  const names = messages.map(nameOf)
  const stillThere = new Set(names)
  return messages.map((message, index) => {
    const name = names[index] ?? ''
    const key = known.get(name)
    if (key !== undefined) return key
    const predecessor = before.messages[index]
    const isRenamed =
      predecessor?.role === message.role &&
      !stillThere.has(nameOf(predecessor, index)) &&
      getPlainText(message).startsWith(getPlainText(predecessor))
    return (isRenamed && before.keys[index]) || name
  })
}

/** Returns a React key for each message. */
export function useRowKeys(messages: readonly ChatMessage[]): readonly string[] {
  const [rows, setRows] = useState(() => ({ messages, keys: messages.map(nameOf) }))
  if (rows.messages === messages) return rows.keys
  const keys = keepRowKeys(rows, messages)
  setRows({ messages, keys })
  return keys
}
