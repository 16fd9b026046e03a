import { useEffect } from 'react'
import {
  type ColabConversation,
  type ColabSync,
  getAgeOfSync,
  onConversationsSynced,
  syncConversations,
} from '../../core/aqo/conversations'
import { isConversationFocused } from '../../core/aqo/openConversation'
import { useAqoStatus } from '../../core/aqo/useAqoStatus'
import { repeat } from '../../core/repeat'
import { followUnreadBadge } from './unreadBadge'

/** Sequence number of the last message that played a sound, by conversation and for all windows. */
const storageKey = 'qem.im.heard'

function claim(news: readonly ColabConversation[]): ColabConversation[] {
  try {
    const heard = JSON.parse(localStorage.getItem(storageKey) ?? '{}')
    const fresh = news.filter(({ id, last_seq }) => heard[id] !== last_seq)
    for (const { id, last_seq } of fresh) heard[id] = last_seq
    localStorage.setItem(storageKey, JSON.stringify(heard))
    return fresh
  } catch {
    // Without storage, a sound from each window is better than none.
    return [...news]
  }
}

/** `seen` is the newest known sequence number; undefined for a conversation that is new. */
const hasNewColabMessages = (
  { last_seq, last_msg }: ColabConversation,
  seen: number | undefined,
  me: string,
) => seen !== undefined && last_seq > seen && !(me && last_msg?.sender_uid === me)

/** The platform's notice that somebody has come online or gone offline. */
const isPresence = ({ last_msg }: ColabConversation) =>
  last_msg?.sender_kind === 'system' && /^\s*(🟢|⚪)/u.test(last_msg.body)

/**
 * Returns a function that takes each newly loaded list of conversations. It plays a sound for new
 * messages in those that the user isn't looking at.
 */
export function createNewsSound() {
  const seen = new Map<string, number>()
  /** Id of the user, which the platform may send only once. */
  let user = ''
  return async ({ conversations, me }: ColabSync) => {
    user = me || user
    const news = conversations.filter((conversation) =>
      hasNewColabMessages(conversation, seen.get(conversation.id), user),
    )
    for (const { id, last_seq } of conversations) seen.set(id, last_seq)
    const fresh = news.length > 0 ? claim(news) : []
    const isFocused = await Promise.all(fresh.map(({ id }) => isConversationFocused(id)))
    const unseen = fresh.filter((_conversation, index) => !isFocused[index])
    if (unseen.length === 0) return
    hostBridge.playNotificationSound(unseen.every(isPresence) ? 'presence' : 'message')
  }
}

/** Milliseconds, longer than the conversation lists' interval, so that those poll first. */
const pollMs = 17_000

/**
 * Plays sounds for the team chat and counts its unread messages on the badge. Polls its
 * conversations while nothing else in the window does.
 */
export function ColabSoundNotifier() {
  const isSignedIn = useAqoStatus()?.loggedIn
  useEffect(() => {
    if (!isSignedIn) return
    const stopSounds = onConversationsSynced(createNewsSound())
    const stopBadge = followUnreadBadge()
    const stopPolling = repeat(async () => {
      const age = getAgeOfSync()
      if (age < pollMs) return pollMs - age
      await syncConversations().catch(() => {})
      return pollMs
    })
    return () => {
      stopPolling()
      stopSounds()
      stopBadge()
    }
  }, [isSignedIn])
  return null
}
