import { useEffect, useEffectEvent, useState } from 'react'
import { subscribeAcpReconnecting } from '../../core/acp/connection'
import { chatStore, chatStoreGlobal, chatStoreReader } from '../../core/chat/store'
import { isTurnRunning } from '../../core/chat/turnStatus'
import { chatQueueStore } from '../../core/queue/chatQueueStore'
import { sessionApi } from '../../core/session/sessionApi'
import { releaseChats } from './releaseChats'

function isAtWork(sessionId: string): boolean {
  const { messages, sent } = chatQueueStore.getSnapshot(sessionId)
  return isTurnRunning(chatStoreReader.getSnapshot(sessionId)) || messages.length + sent.length > 0
}

/** Session storage key: the chats that were at work when the page was last left. */
const leftAtWork = 'qem.chatsAtWork'

const listLeftAtWork = () => sessionStorage.getItem(leftAtWork)?.split(' ').filter(Boolean) ?? []

function noteAtWork() {
  sessionStorage.setItem(leftAtWork, chatStoreGlobal.listSessionIds().filter(isAtWork).join(' '))
}

/** Frees the memory of chats that were closed to make room for others. */
function useReleasedChats(openSessionIds: readonly string[]) {
  const [closed] = useState(() => new Set(listLeftAtWork()))
  const open = openSessionIds.join()
  useEffect(() => {
    const sessionIds = open.split(',')
    for (const sessionId of sessionIds) closed.delete(sessionId)
    releaseChats(closed)
    return () => {
      for (const sessionId of sessionIds) closed.add(sessionId)
    }
  }, [open, closed])
}

/**
 * Loads closed chats again after a lost connection or a reload of the page if they were still
 * working, to find out what happened to their turns. Returns a function that stops this.
 */
export function restoreClosedChats(isClosed: (sessionId: string) => boolean): () => void {
  const cutOff = new Set(listLeftAtWork())

  async function restore(sessionId: string) {
    await sessionApi.restoreSession(sessionId)
    if (!chatStoreReader.getSnapshot(sessionId)?.sessionLoadError) cutOff.delete(sessionId)
  }

  cutOff.forEach(restore)
  window.addEventListener('pagehide', noteAtWork)
  const stop = subscribeAcpReconnecting((isDown) => {
    if (!isDown) return cutOff.forEach(restore)
    for (const sessionId of chatStoreGlobal.listSessionIds()) {
      if (!isClosed(sessionId) || !isAtWork(sessionId)) continue
      cutOff.add(sessionId)
      chatStore.clearActivePromptAttempt(sessionId)
    }
  })
  return () => {
    stop()
    window.removeEventListener('pagehide', noteAtWork)
  }
}

/** Maintains chats that were closed to make room for others but may still be working. */
export function useClosedChats(openSessionIds: readonly string[]) {
  useReleasedChats(openSessionIds)
  const isClosed = useEffectEvent((sessionId: string) => !openSessionIds.includes(sessionId))
  useEffect(() => restoreClosedChats((sessionId) => isClosed(sessionId)), [])
}
