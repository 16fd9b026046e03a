import { ownWords } from '../consent/promptText'
import { type ChatMessage, joinMessageText } from './chatMessage'

/** Beginnings that identify the prompts sent automatically by the page. */
export const automaticPrompts = {
  goOn: ownWords`（自动续跑`,
  jobReport: ownWords`（后台任务完成）`,
  watchStart: ownWords`（QEM 值守已开始）`,
  watch: ownWords`（值守`,
}

/** Beginnings of the paragraphs about a project group that the application writes into a draft. */
export const aboutGroup = {
  deal: ownWords`【协作群上下文】`,
  message: ownWords`这条群消息 —— `,
}

export const isAutomatic = (message: ChatMessage): boolean =>
  message.role === 'user' &&
  Object.values(automaticPrompts).some((beginning) =>
    joinMessageText(message).startsWith(beginning),
  )
