import {
  type ChatMessage,
  getToolConfirmation,
  getToolRequests,
  joinMessageText,
} from '../../../core/chat/chatMessage'
import { isSaid } from '../../../core/chat/speakers'
import { canCutAt } from '../../../core/session/wholeSeconds'

const findPrompt = (messages: readonly ChatMessage[]) =>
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
  const position = findPrompt(messages)
  const prompt = messages[position]
  if (!prompt || isCommand(prompt)) return undefined
  const hasBegun = messages
    .slice(position + 1)
    .some(({ content }) => content.some((item) => item.type === 'toolRequest' || isSaid(item)))
  const { id: messageId } = prompt
  if (hasBegun || !messageId || !canCutAt(messages, prompt)) return 'continue'
  return { repeat: prompt, messageId }
}

const changingWords =
  /write|edit|create|delete|remove|move|rename|shell|exec|run|send|upload|deploy|apply|commit|push|post|put|patch|order|settle|approve|reject|save|update|checkin|mark/i
const readingWords = /^(read|list|get|search|query|fetch|view|describe|explain)/i

/** Whether tools whose names suggest changes were called since the last prompt. */
export const hasSideEffects = (messages: readonly ChatMessage[]): boolean =>
  messages
    .slice(findPrompt(messages) + 1)
    .flatMap((message) => [
      ...getToolRequests(message).map(({ toolCall }) => toolCall.value.name),
      getToolConfirmation(message)?.toolName ?? '',
    ])
    .some((name) => changingWords.test(name) && !readingWords.test(name))
