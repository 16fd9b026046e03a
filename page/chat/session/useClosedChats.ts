import { useEffect, useEffectEvent } from 'react'
import { subscribeAcpReconnecting } from '../../core/acp/connection'
import { ChatState } from '../../core/chat/messages'
import { chatStoreGlobal, chatStoreReader } from '../../core/chat/store'
import { promptUnasked } from '../background/unasked/promptUnasked'
import { giveUpTurn, restoreChat } from './sessionUpkeep'

function isAtWork(sessionId: string): boolean {
  const { chatState, activeRunId } = chatStoreReader.getSnapshot(sessionId) ?? {}
  return !!activeRunId || (chatState !== undefined && chatState !== ChatState.Idle)
}

/**
 * A chat that has made room for others may still be at work, but no screen looks after it. When the
 * connection has been down, only the reloaded session tells what has become of its turn.
 */
export function useClosedChats(openSessionIds: readonly string[]) {
  const isClosed = useEffectEvent((sessionId: string) => !openSessionIds.includes(sessionId))
  useEffect(() => {
    const cutOff = new Set<string>()

    async function restore(sessionId: string) {
      const isRestored = await restoreChat(sessionId, ({ msg, images }) =>
        promptUnasked(sessionId, msg, images),
      )
      if (isRestored) cutOff.delete(sessionId)
    }

    return subscribeAcpReconnecting((isDown) => {
      if (!isDown) return cutOff.forEach(restore)
      for (const sessionId of chatStoreGlobal.listSessionIds()) {
        if (!isClosed(sessionId) || !isAtWork(sessionId)) continue
        cutOff.add(sessionId)
        giveUpTurn(sessionId)
      }
    })
  }, [])
}
