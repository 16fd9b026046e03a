import { createContext, type ReactNode, useContext, useMemo } from 'react'
import type { Recipe } from '../../../protocol/records/recipes'
import type { ChatMessage } from '../../core/chat/messages'

/** The chat that the window shows, for the parts that stand outside its screen. */
export interface ChatRecord {
  /** Empty while no chat is shown. */
  sessionId: string
  name: string
  messages: readonly ChatMessage[]
  recipe: Recipe | null
}

export const noChat: ChatRecord = { sessionId: '', name: 'New Chat', messages: [], recipe: null }

interface ChatContextValue {
  chat: ChatRecord
  setChat: (chat: ChatRecord) => void
  /** Where the provider stands. */
  contextKey: string
}

const ChatContext = createContext<ChatContextValue | null>(null)

/** Null outside a provider. */
export const useChatContext = () => useContext(ChatContext)

type Props = Omit<ChatContextValue, 'contextKey'> & { contextKey?: string; children: ReactNode }

export function ChatProvider({ chat, setChat, contextKey = 'hub', children }: Props) {
  const value = useMemo(() => ({ chat, setChat, contextKey }), [chat, setChat, contextKey])
  return <ChatContext value={value}>{children}</ChatContext>
}
