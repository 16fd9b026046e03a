import { type ChatMessage, joinMessageText } from '../../core/chat/chatMessage'

const itemTags = ['【等着你】', '【别人欠你】', '【可以顺手】']

/** Whether an answer names things to do without a criterion for when they are done. */
export function missesCriterion(answer: string): boolean {
  const text = answer.trim()
  if (/^(这条)?我判断不了|^判断不了[,，]?\s*缺/.test(text)) return false
  return itemTags.some((tag) => text.includes(tag)) && !text.includes('判据')
}

export const findLastAnswer = (messages: readonly ChatMessage[]): ChatMessage | undefined =>
  messages.findLast((message) => message.role === 'assistant' && joinMessageText(message) !== '')
