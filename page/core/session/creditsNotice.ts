import { type ChatMessage, nowInSeconds } from '../chat/chatMessage'

export const createCreditsNotice = (credits: { message: string; url?: string }): ChatMessage => ({
  id: crypto.randomUUID(),
  role: 'assistant',
  created: nowInSeconds(),
  content: [
    {
      type: 'systemNotification',
      notificationType: 'creditsExhausted',
      msg: credits.message,
      data: credits.url === undefined ? undefined : { top_up_url: credits.url },
    },
  ],
  metadata: { userVisible: true, agentVisible: false },
})
