import { chatQueueStore } from '../queue/chatQueueStore'
import * as changes from '../queue/queueChanges'
import { chatQueueKey, type QueuedMessage } from '../queue/queueState'
import { sendNow } from './sendMessage'

/** What the user can do to the messages that wait in a chat, or without one on the home screen. */
export function createQueueCommands(sessionId: string | null) {
  const update = (change: changes.Change) => chatQueueStore.update(chatQueueKey(sessionId), change)
  return {
    async sendNow(id: string) {
      if (sessionId) await sendNow(sessionId, id)
    },
    remove: (id: string) => update(changes.remove(id)),
    clear: () => update(changes.clear),
    reorder: (messages: readonly QueuedMessage[]) => update(changes.reorder(messages)),
    startEdit: (id: string) => update(changes.startEdit(id)),
    /** Without a content the message stays as it was. The queue goes on, except at home. */
    endEdit(id: string, content?: string) {
      update(changes.endEdit(id, content))
      if (sessionId) update(changes.resume)
    },
    /** The editor goes away in the middle of a correction. */
    leaveEdit: (id: string, content: string) => update(changes.leaveEdit(id, content)),
  }
}
