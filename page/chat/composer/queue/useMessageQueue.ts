import { useMemo } from 'react'
import type { ChatSubmission } from '../../../core/chat/chatSubmission'
import { chatQueueStore } from '../../../core/queue/chatQueueStore'
import * as changes from '../../../core/queue/queueChanges'
import { chatQueueKey, type QueuedMessage } from '../../../core/queue/queueState'
import { sendNow } from '../../../core/queue/sendMessage'
import { useChatQueue } from '../../../core/queue/useChatQueue'
import { useStableCallback } from '../../../core/useStableCallback'

/**
 * A chat's queue with what the user can do to it. Without a session it is the home screen's, each
 * message of which opens a chat.
 */
export function useMessageQueue(
  sessionId: string | null,
  openChat?: (submission: ChatSubmission) => Promise<string | undefined>,
) {
  const queue = useChatQueue(sessionId)
  const open = useStableCallback(async (id: string) => {
    const home = chatQueueKey(null)
    const message = chatQueueStore.getSnapshot(home).messages.find((one) => one.id === id)
    if (!message || !openChat) return
    const opening = openChat({ msg: message.content, images: message.images })
    chatQueueStore.update(home, changes.remove(id))
    if (!(await opening)) chatQueueStore.update(home, changes.putBack(message))
  })
  const operations = useMemo(() => {
    const update = (change: Parameters<typeof chatQueueStore.update>[1]) =>
      chatQueueStore.update(chatQueueKey(sessionId), change)
    return {
      sendNow: (id: string) => (sessionId ? sendNow(sessionId, id) : open(id)),
      remove: (id: string) => update(changes.remove(id)),
      clear: () => update(changes.clear),
      reorder: (messages: readonly QueuedMessage[]) => update(changes.reorder(messages)),
      startEdit: (id: string) => update(changes.startEdit(id)),
      /** Without a content the message stays as it was. The queue goes on, except at home. */
      endEdit(id: string, content?: string) {
        update(changes.endEdit(id, content))
        if (sessionId) update(changes.resume)
      },
    }
  }, [sessionId, open])
  return { queue, ...operations }
}

export type MessageQueue = ReturnType<typeof useMessageQueue>
