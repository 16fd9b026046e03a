import type { ColabConversation, ColabSync } from './conversations'
import { isConversationFocused } from './openConversation'

/** What the newest message was that sounded, for each conversation; shared by all windows. */
const storageKey = 'qem.im.heard'

function claim(news: readonly ColabConversation[]): ColabConversation[] {
  try {
    const heard = JSON.parse(localStorage.getItem(storageKey) ?? '{}')
    const fresh = news.filter(({ id, last_seq }) => heard[id] !== last_seq)
    for (const { id, last_seq } of fresh) heard[id] = last_seq
    localStorage.setItem(storageKey, JSON.stringify(heard))
    return fresh
  } catch {
    // Better twice than not at all.
    return [...news]
  }
}

/** `seen` is the newest message known so far, undefined for a conversation that is new itself. */
const hasNewColabMessages = (
  { last_seq, last_msg }: ColabConversation,
  seen: number | undefined,
  me: string,
) => seen !== undefined && last_seq > seen && !(me && last_msg?.sender_uid === me)

/** Somebody has come or gone. */
const isPresence = ({ last_msg }: ColabConversation) =>
  last_msg?.sender_kind === 'system' && /^\s*(🟢|⚪)/u.test(last_msg.body)

/** Tells by ear of messages that the user doesn't see coming. */
export function createNewsSound() {
  const seen = new Map<string, number>()
  return {
    /** For a new sign-in, which begins without news. */
    reset: () => seen.clear(),

    /** Takes the list of conversations, each time that one comes. */
    async listen({ conversations, me }: ColabSync) {
      const news = conversations.filter((conversation) =>
        hasNewColabMessages(conversation, seen.get(conversation.id), me),
      )
      for (const { id, last_seq } of conversations) seen.set(id, last_seq)
      const fresh = news.length > 0 ? claim(news) : []
      const isFocused = await Promise.all(fresh.map(({ id }) => isConversationFocused(id)))
      const unseen = fresh.filter((_conversation, index) => !isFocused[index])
      if (unseen.length === 0) return
      hostBridge.playNotificationSound(unseen.every(isPresence) ? 'presence' : 'message')
    },
  }
}

export const newsSound = createNewsSound()
