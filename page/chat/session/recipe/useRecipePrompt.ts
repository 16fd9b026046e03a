import { ChatState } from '../../../core/chat/chatMessage'
import { useSessionPart } from '../../../core/chat/useSessionPart'
import { useChatQueue } from '../../../core/queue/useChatQueue'
import { substituteRecipeParams } from '../../../core/recipes/substituteRecipeParams'
import type { SessionRecord } from '../../../core/session/sessionRecord'

/** Returns the recipe's prompt as initial text of the composer, as long as the chat is empty. */
export function useRecipePrompt(sessionId: string, session: SessionRecord | undefined): string {
  // Before the conversation is loaded, it only seems to be empty.
  const isEmpty = useSessionPart(
    sessionId,
    (snapshot) =>
      snapshot?.chatState !== ChatState.LoadingConversation &&
      !snapshot?.sessionLoadError &&
      snapshot?.messages.length === 0,
  )
  const { messages, sent } = useChatQueue(sessionId)
  const prompt = session?.recipe?.prompt ?? ''
  if (!isEmpty || messages.length + sent.length > 0) return ''
  return substituteRecipeParams(prompt, session?.user_recipe_values ?? {})
}
