/**
 * Whether a message editor is open in the session. Looks into the document, because React cleans up
 * the effects of hidden chats, whose editors stay open.
 */
export const isEditingMessage = (sessionId: string): boolean =>
  document.querySelector(`[data-edited-session="${CSS.escape(sessionId)}"]`) !== null
