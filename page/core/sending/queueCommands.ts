import { chatQueueStore } from '../queue/chatQueueStore'
import * as changes from '../queue/queueChanges'
import { chatQueueKey, type QueuedMessage } from '../queue/queueState'
import { sendNow } from './sendMessage'

/** The user's actions on a chat's queue, or without a session on that of the home screen. */
export function createQueueCommands(sessionId: string | null) {
  const update = (change: changes.Change) => chatQueueStore.update(chatQueueKey(sessionId), change)
  return {
    async sendNow(id: string) {
      if (sessionId) await sendNow(sessionId, id)
    },
    remove: (id: string) => update(changes.discard(id)),
    clear: () => update(changes.clear),
    reorder: (messages: readonly QueuedMessage[]) => update(changes.reorder(messages)),
    startEdit: (id: string) => update(changes.startEdit(id)),
    /**
     * Saves `content`, or cancels the edit without it. Resumes the queue, except on the home
     * screen.
     */
    endEdit(id: string, content?: string) {
      update(changes.endEdit(id, content))
      if (sessionId) update(changes.resume)
    },
    /** For an editor that is closed before the user has saved or cancelled. */
    leaveEdit: (id: string, content: string) => update(changes.leaveEdit(id, content)),
  }
}
