/*
 * Lets React components follow a chat's queue, or the home screen's for a null id.
 */
import { useSyncExternalStore } from 'react'
import { chatQueueStore } from './chatQueueStore'
import { type ChatQueueState, chatQueueKey } from './queueState'

const { getShown, subscribe } = chatQueueStore

export const useChatQueue = (sessionId: string | null): ChatQueueState =>
  useSyncExternalStore(subscribe, () => getShown(chatQueueKey(sessionId)))

/**
 * The snapshot is a number, so changes that keep the length cause no render.
 */
export const useChatQueueLength = (sessionId: string): number =>
  useSyncExternalStore(subscribe, () => getShown(chatQueueKey(sessionId)).messages.length)
