/** Route that shows a chat. */
export const chatPath = (sessionId: string) =>
  `/pair?${new URLSearchParams({ resumeSessionId: sessionId })}`

/** Route that shows a team chat conversation, scrolled to the message number `seq` if given. */
export const teamChatPath = (conversationId: string, seq?: number) =>
  `/colab?conv=${encodeURIComponent(conversationId)}${seq ? `&seq=${seq}` : ''}`
