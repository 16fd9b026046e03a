import {
  type ChatMessage,
  getToolConfirmation,
  getToolRequests,
} from '../../../core/chat/chatMessage'
import { findPromptIndex } from './decideResume'

const changingWords =
  /write|edit|create|delete|remove|move|rename|shell|exec|run|send|upload|deploy|apply|commit|push|post|put|patch|order|settle|approve|reject|save|update|checkin|mark/i
const readingWords = /^(read|list|get|search|query|fetch|view|describe|explain)/i

/** Whether tools whose names suggest changes were called since the last prompt. */
export const hasSideEffects = (messages: readonly ChatMessage[]): boolean =>
  messages
    .slice(findPromptIndex(messages) + 1)
    .flatMap((message) => [
      ...getToolRequests(message).map(({ toolCall }) => toolCall.value.name),
      getToolConfirmation(message)?.toolName ?? '',
    ])
    .some((name) => changingWords.test(name) && !readingWords.test(name))
