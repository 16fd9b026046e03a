import { useEffect, useMemo, useState, useSyncExternalStore } from 'react'
import type { ChatSubmission, SubmitAnswer } from '../../../core/chat/chatSubmission'
import { chatQueueStore } from '../../../core/queue/chatQueueStore'
import {
  type ChatQueueState,
  chatQueueKey,
  type QueuedMessage,
} from '../../../core/queue/queueState'
import { useChatQueue } from '../../../core/queue/useChatQueue'
import { useStableCallback } from '../../../core/useStableCallback'
import { chatHistoryStore } from '../history/chatHistoryStore'
import { detectInterruption } from './detectInterruption'
import { nextQueueStep } from './nextQueueStep'
import * as changes from './queueChanges'

interface Options {
  sessionId: string | null
  /** The agent works. */
  isBusy: boolean
  /** The session takes messages. */
  isReady: boolean
  /** There is an answer under way that can be interrupted. */
  isAnswering: boolean
  submit: (submission: ChatSubmission) => SubmitAnswer | Promise<SubmitAnswer>
  /** True when the running turn took the message. */
  steer?: (submission: ChatSubmission) => Promise<boolean>
  stop?: () => void
}

const toSubmission = ({ content, images }: QueuedMessage): ChatSubmission => ({
  msg: content,
  images,
})

/** Keeps what the user writes while the agent works, and sends it when the agent is free. */
export function useMessageQueue(options: Options) {
  const { sessionId, isBusy, isReady } = options
  const key = chatQueueKey(sessionId)
  const queue = useChatQueue(sessionId)
  const [editedId, setEditedId] = useState<string>()
  const isOwn = useSyncExternalStore(chatQueueStore.subscribe, () => chatQueueStore.isOwn(key))
  useEffect(() => chatQueueStore.hold(key), [key])

  const getNow = useStableCallback(() => options)
  const operations = useMemo(() => {
    const update = (change: (queue: ChatQueueState) => ChatQueueState) =>
      chatQueueStore.update(key, change)

    const find = (id: string) =>
      chatQueueStore.getSnapshot(key).messages.find((message) => message.id === id)

    function finish({ id, content }: QueuedMessage) {
      chatHistoryStore.addMessage(content)
      update(changes.takeOut(id))
    }

    /** The message stays in the queue until the session has taken it. */
    async function send(id: string) {
      const message = find(id)
      if (!message) return
      const answer = getNow().submit(toSubmission(message))
      if (!(answer instanceof Promise)) {
        if (answer === false) update(changes.keepRefused)
        else finish(message)
        return
      }
      update(changes.setInFlight(id, true))
      const isTaken = await answer.then((taken) => taken !== false).catch(() => false)
      update(changes.setInFlight(id, false))
      if (isTaken) finish(message)
      else update(changes.keepRefused)
    }

    async function steer(message: QueuedMessage): Promise<boolean> {
      const { paused } = chatQueueStore.getSnapshot(key)
      update((now) => changes.setInFlight(message.id, true)({ ...now, paused: true }))
      const isTaken = await getNow()
        .steer?.(toSubmission(message))
        .catch(() => false)
      update(changes.setInFlight(message.id, false))
      if (isTaken) finish(message)
      else if (!getNow().isBusy) update((now) => ({ ...now, paused }))
      return isTaken === true
    }

    return {
      send,

      add(submission: ChatSubmission, typed: string) {
        const message = changes.createQueuedMessage(submission)
        const found = getNow().isAnswering ? detectInterruption(typed) : undefined
        if (!found?.shouldInterrupt) return update(changes.append(message))
        update(changes.sendAfterStop(message, found.matchedText))
        getNow().stop?.()
      },

      /** Into the running turn, or else in place of it. */
      async sendNow(id: string) {
        const message = find(id)
        if (!message || !getNow().isReady) return
        if (getNow().isBusy && (await steer(message))) return
        const { isBusy, isReady, stop } = getNow()
        if (!isBusy && isReady) return send(id)
        update(changes.sendAfterStop(message))
        stop?.()
      },

      /** For somebody who goes on in this chat. */
      resume() {
        chatQueueStore.take(key)
        update(changes.resume)
      },
      remove: (id: string) => update(changes.remove(id)),
      clear: () => update(changes.clear),
      reorder: (messages: readonly QueuedMessage[]) => update(changes.reorder(messages)),
      startEdit: setEditedId,
      /** Without a content the message stays as it was. */
      endEdit(id: string, content?: string) {
        setEditedId(undefined)
        update((now) =>
          changes.resume(content === undefined ? now : changes.edit(id, content)(now)),
        )
      },
    }
  }, [key, getNow])

  useEffect(() => {
    const next = isOwn && nextQueueStep(queue, { isBusy, isReady, editedId })
    if (next) void operations.send(next.id)
  }, [queue, isBusy, isReady, editedId, isOwn, operations])

  return { queue, editedId, ...operations }
}

export type MessageQueue = ReturnType<typeof useMessageQueue>
