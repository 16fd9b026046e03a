import { AppEvents, dispatchAppEvent } from '../../core/appEvents'
import { isNetworkFailure } from '../../core/aqo/describeAqoError'
import { createStore } from '../../core/store'
import type { PendingFile } from '../composer/draftFiles'
import { forgetSent, takeBackUnsent, takeDraft } from '../composer/groupDrafts'
import { createShownUploads } from '../composer/shownUploads'
import { type ImLimits, tooLarge } from './fileLimits'
import { randomChars, sendText } from './imTools'
import { uploadFile } from './uploadFile'

export interface Quote {
  seq: number
  who: string
  body: string
}

/** Content of a group's composer when it is sent. */
export interface Outgoing {
  text: string
  /** Idempotency key: the platform ignores a text that comes again after a failed try. */
  clientMsgId?: string
  quote?: Quote
  files: readonly PendingFile[]
}

export type Sent = Outgoing & { clientMsgId: string }

interface State {
  /** Ids of the drafts that are being sent. */
  sendingFrom: readonly string[]
  /** Why the last attempt to send failed, by conversation. */
  failures: Readonly<Record<string, unknown>>
}

interface Options {
  getLimits: () => ImLimits
  /** Id of the signed-in user; empty when nobody is. */
  getUser: () => string
  /** Called when a message or file has reached the group. Must not throw. */
  onArrived: (conversation: string) => Promise<void>
}

/** Sends messages and files in the background, also when the user has opened another group. */
export function createOutbox({ getLimits, getUser, onArrived }: Options) {
  const store = createStore<State>({ sendingFrom: [], failures: {} })
  /** Last delivery from each draft; resolves to false when the platform was unreachable. */
  const lastTurns = new Map<string, Promise<boolean>>()
  const uploads = createShownUploads()

  async function upload(
    conversation: string,
    { id: clientMsgId, file }: PendingFile,
    checkWriter: () => void,
  ) {
    const limits = getLimits()
    if (file.size > limits.maxBytes) throw tooLarge([file], limits)
    const id = `${Date.now()}-${randomChars(5)}`
    await uploads.show({ id, conversation, name: file.name, size: file.size }, (onProgress) =>
      uploadFile({ id, conversation, file, clientMsgId, limits, checkWriter }, onProgress),
    )
  }

  const setFailure = (conversation: string, error: unknown) =>
    store.set({ failures: { ...store.get().failures, [conversation]: error } })

  /**
   * Sends the files one after the other, then the text. A failure doesn't stop the rest. False when
   * the platform was unreachable.
   */
  async function deliver(
    conversation: string,
    draft: string,
    { files, ...words }: Sent,
    writer: string,
  ): Promise<boolean> {
    let isReachable = true
    const isWriterHere = () => getUser() === writer
    /** Nothing may be posted in the name of a user who has signed in since. */
    function checkWriter() {
      if (!isWriterHere()) throw new Error('The writer has signed out')
    }
    async function tryToSend(sentId: string, send: () => Promise<unknown>) {
      try {
        checkWriter()
        await send()
        forgetSent(draft, sentId)
        await onArrived(conversation)
        return true
      } catch (error) {
        console.error('The project group was not reached:', error)
        if (isWriterHere()) setFailure(conversation, error)
        if (isNetworkFailure(error)) isReachable = false
        return false
      }
    }

    let areFilesSent = true
    for (const pending of files) {
      const isSent = await tryToSend(pending.id, () => upload(conversation, pending, checkWriter))
      areFilesSent &&= isSent
    }
    if (words.text.trim()) {
      await tryToSend(words.clientMsgId, () => sendText(conversation, words))
    } else if (areFilesSent) {
      // Without a text the quote belongs to the files, and returns to the draft with them.
      forgetSent(draft, words.clientMsgId)
    }
    dispatchAppEvent(AppEvents.TEAM_CHAT_UNREAD_CHANGED)
    return isReachable
  }

  return {
    ...store,
    uploads,

    /**
     * Sends a draft after the earlier ones from the same composer. Failed messages return to the
     * draft when all deliveries have ended, so that they keep their order.
     */
    async send(conversation: string, draft: string): Promise<void> {
      const outgoing = takeDraft(draft)
      const writer = getUser()
      const { sendingFrom } = store.get()
      store.set({ sendingFrom: [...sendingFrom.filter((other) => other !== draft), draft] })
      setFailure(conversation, undefined)
      const before = lastTurns.get(draft) ?? Promise.resolve(true)
      // After a network failure the next messages aren't tried: each would wait for a timeout.
      const turn = before.then(
        (isReachable) => isReachable && deliver(conversation, draft, outgoing, writer),
      )
      lastTurns.set(draft, turn)
      await turn
      if (lastTurns.get(draft) !== turn) return
      lastTurns.delete(draft)
      takeBackUnsent(draft)
      store.set({ sendingFrom: store.get().sendingFrom.filter((other) => other !== draft) })
    },

    /** Removes a connection error when the platform replies again. */
    clearNetworkFailure(conversation: string) {
      if (isNetworkFailure(store.get().failures[conversation])) setFailure(conversation, undefined)
    },
  }
}
