import { createStore } from '../store'

/** The chat on screen, or the last one that was. */
export const currentChat = createStore<{ sessionId?: string }>({})

export function forgetCurrentChat(sessionId: string): void {
  if (currentChat.get().sessionId === sessionId) currentChat.set({ sessionId: undefined })
}
