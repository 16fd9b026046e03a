import { useSyncExternalStore } from 'react'
import { chatQueueStore } from './chatQueueStore'
import { type ChatQueueState, chatQueueKey } from './queueState'

const { getSnapshot, subscribe } = chatQueueStore

export const useChatQueue = (sessionId: string | null): ChatQueueState =>
  useSyncExternalStore(subscribe, () => getSnapshot(chatQueueKey(sessionId)))

export const useChatQueueLength = (sessionId: string): number =>
  useSyncExternalStore(subscribe, () => getSnapshot(chatQueueKey(sessionId)).messages.length)
