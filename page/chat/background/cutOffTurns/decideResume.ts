import { type ChatMessage, joinMessageText } from '../../../core/chat/chatMessage'
import { isSaid } from '../../../core/chat/messageRoles'
import { canCutAt } from '../../../core/session/wholeSeconds'

/** Index of the last prompt, or -1. */
export const findPromptIndex = (messages: readonly ChatMessage[]) =>
  messages.findLastIndex(({ role, content }) => role === 'user' && content.some(isSaid))

/** Commands that the agent executes without a reply. */
const isCommand = (message: ChatMessage) => /^\/(clear|compact)$/.test(joinMessageText(message))

/**
 * How to resume the last turn: continue it, or repeat its prompt if the agent hadn't begun. A prompt
 * that can't be replaced isn't repeated, because the conversation would have it twice. Undefined if
 * there is no turn to resume.
 */
export function decideResume(
  messages: readonly ChatMessage[],
): 'continue' | { repeat: ChatMessage; messageId: string } | undefined {
  const position = findPromptIndex(messages)
  const prompt = messages[position]
  if (!prompt || isCommand(prompt)) return undefined
  const hasBegun = messages
    .slice(position + 1)
    .some(({ content }) => content.some((item) => item.type === 'toolRequest' || isSaid(item)))
  const { id: messageId } = prompt
  if (hasBegun || !messageId || !canCutAt(messages, prompt)) return 'continue'
  return { repeat: prompt, messageId }
}
