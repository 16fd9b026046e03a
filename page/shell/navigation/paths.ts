/** Where an open chat is shown. */
export const chatPath = (sessionId: string) =>
  `/pair?${new URLSearchParams({ resumeSessionId: sessionId })}`

/** Where a conversation of the team chat is shown, at one of its messages when `seq` names one. */
export const teamChatPath = (conversationId: string, seq?: number) =>
  `/colab?conv=${encodeURIComponent(conversationId)}${seq ? `&seq=${seq}` : ''}`
