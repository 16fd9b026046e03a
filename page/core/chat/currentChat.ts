import { createStore } from '../store'

/** The chat that the window shows, or has shown last. */
export const currentChat = createStore<{ sessionId?: string }>({})

export function forgetCurrentChat(sessionId: string): void {
  if (currentChat.get().sessionId === sessionId) currentChat.set({ sessionId: undefined })
}
