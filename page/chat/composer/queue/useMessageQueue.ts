import { useMemo } from 'react'
import type { ChatSubmission } from '../../../core/chat/chatSubmission'
import { useStableCallback } from '../../../core/hooks/useStableCallback'
import { chatQueueStore } from '../../../core/queue/chatQueueStore'
import { remove, requeue } from '../../../core/queue/queueChanges'
import { chatQueueKey } from '../../../core/queue/queueState'
import { useChatQueue } from '../../../core/queue/useChatQueue'
import { createQueueCommands } from '../../../core/sending/queueCommands'
import { useWaitsForUser } from '../../../core/sending/useWaitsForUser'

/**
 * A chat's queue with the user's actions. Without a session it is the queue of the home screen,
 * where sending a message opens a chat.
 */
export function useMessageQueue(
  sessionId: string | null,
  openChat?: (submission: ChatSubmission) => Promise<string | undefined>,
) {
  const queue = useChatQueue(sessionId)
  const waitsForUser = useWaitsForUser(sessionId)
  const open = useStableCallback(async (id: string) => {
    const home = chatQueueKey(null)
    const message = chatQueueStore.getSnapshot(home).messages.find((one) => one.id === id)
    if (!message || !openChat) return
    const opening = openChat({ msg: message.content, images: message.images })
    chatQueueStore.update(home, remove(id))
    if (!(await opening)) chatQueueStore.update(home, requeue(message))
  })
  /** Held-back messages wait even if the queue goes on with those after them. */
  const isWaiting = waitsForUser || queue.messages[0]?.isHeldBack
  const commands = useMemo(() => createQueueCommands(sessionId), [sessionId])
  return {
    ...commands,
    sendNow: sessionId ? commands.sendNow : open,
    queue: isWaiting && !queue.paused ? { ...queue, paused: true } : queue,
  }
}

export type MessageQueue = ReturnType<typeof useMessageQueue>
