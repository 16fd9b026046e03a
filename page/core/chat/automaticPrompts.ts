import { type ChatMessage, joinMessageText } from './chatMessage'

/** Beginnings that identify the prompts sent automatically by the page. */
export const automaticPrompts = {
  goOn: '（自动续跑',
  jobReport: '（后台任务完成）',
  watchStart: '（QEM 值守已开始）',
  watch: '（值守',
}

export const isAutomatic = (message: ChatMessage): boolean =>
  message.role === 'user' &&
  Object.values(automaticPrompts).some((beginning) =>
    joinMessageText(message).startsWith(beginning),
  )
