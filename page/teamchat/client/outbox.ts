import { isNetworkFailure } from '../../core/aqo/describeAqoError'
import { AppEvents, dispatchAppEvent } from '../../core/chat/events'
import { createStore } from '../../core/store'
import { forgetSent, takeBackUnsent, takeDraft } from '../composer/groupDrafts'
import type { PendingFile } from '../composer/pendingFiles'
import { WordedError } from './failure'
import type { ImLimits } from './fileLimits'
import { randomChars, sendText } from './imTools'
import { colabClientMessages as messages } from './messages'
import { type UploadProgress, uploadFile } from './uploadFile'

export interface Quote {
  seq: number
  who: string
  body: string
}

/** What a group is sent at once. */
export interface Outgoing {
  text: string
  /** Idempotency key: the platform ignores a text that comes again after a failed try. */
  clientMsgId?: string
  quote?: Quote
  files: readonly PendingFile[]
}

export type Sent = Outgoing & { clientMsgId: string }

/** A file on its way, as the screen shows it. */
export interface ColabUpload {
  id: string
  conversation: string
  name: string
  size: number
  pct: number
  phase: UploadProgress['phase'] | 'error'
  startedAt: number
  error?: unknown
}

interface State {
  uploads: readonly ColabUpload[]
  /** The drafts of which something is on its way. */
  sendingFrom: readonly string[]
  /** Why something didn't go out, by group, until the next try. */
  failures: Readonly<Record<string, unknown>>
}

interface Options {
  getLimits: () => ImLimits
  /** Who is signed in; empty for nobody. */
  getUser: () => string
  /** Something has arrived in the group. Never fails. */
  onArrived: (conversation: string) => Promise<void>
}

/** Sends messages and files on, wherever the user has gone meanwhile. */
export function createOutbox({ getLimits, getUser, onArrived }: Options) {
  const store = createStore<State>({ uploads: [], sendingFrom: [], failures: {} })
  /** The last sending from each draft. False when the platform was out of reach. */
  const lastTurns = new Map<string, Promise<boolean>>()
  const changeUpload = (id: string, change: Partial<ColabUpload>) =>
    store.set({
      uploads: store
        .get()
        .uploads.map((upload) => (upload.id === id ? { ...upload, ...change } : upload)),
    })

  const removeUpload = (id: string) =>
    store.set({ uploads: store.get().uploads.filter((upload) => upload.id !== id) })

  async function upload(
    conversation: string,
    { id: clientMsgId, file }: PendingFile,
    checkWriter: () => void,
  ) {
    const limits = getLimits()
    if (file.size > limits.maxBytes) throw tooLarge([file], limits)
    const id = `${Date.now()}-${randomChars(5)}`
    const entry = { id, conversation, name: file.name, size: file.size, startedAt: Date.now() }
    store.set({ uploads: [...store.get().uploads, { ...entry, phase: 'read', pct: 0 }] })
    try {
      await uploadFile({ id, conversation, file, clientMsgId, limits, checkWriter }, (progress) =>
        changeUpload(id, progress),
      )
      changeUpload(id, { pct: 100 })
      setTimeout(removeUpload, 400, id)
    } catch (error) {
      changeUpload(id, { phase: 'error', pct: -1, error })
      setTimeout(removeUpload, 5000, id)
      throw error
    }
  }

  const setFailure = (conversation: string, error: unknown) =>
    store.set({ failures: { ...store.get().failures, [conversation]: error } })

  /**
   * The files one after the other, and then the text. What fails doesn't hold up the rest. False
   * when the platform was out of reach.
   */
  async function deliver(
    conversation: string,
    draft: string,
    { files, ...words }: Sent,
    writer: string,
  ): Promise<boolean> {
    let isReachable = true
    const isWriterHere = () => getUser() === writer
    /** Nothing may be posted in the name of whoever has signed in since. */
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
      // Without a text a quote belongs to the files, and comes back with them.
      forgetSent(draft, words.clientMsgId)
    }
    dispatchAppEvent(AppEvents.TEAM_CHAT_UNREAD_CHANGED)
    return isReachable
  }

  return {
    ...store,

    /**
     * Sends what a draft holds, after what was sent from it before. What doesn't get through is put
     * back once nothing more is on its way, so that it keeps its order.
     */
    async send(conversation: string, draft: string): Promise<void> {
      const outgoing = takeDraft(draft)
      const writer = getUser()
      const { sendingFrom } = store.get()
      store.set({ sendingFrom: [...sendingFrom.filter((other) => other !== draft), draft] })
      setFailure(conversation, undefined)
      const before = lastTurns.get(draft) ?? Promise.resolve(true)
      // Without a connection each message would have to time out before any of them is back.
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

    /** The platform answers again, so a message about a lost connection is outdated. */
    clearNetworkFailure(conversation: string) {
      if (isNetworkFailure(store.get().failures[conversation])) setFailure(conversation, undefined)
    },
  }
}

export const tooLarge = (files: readonly File[], { maxLabel }: ImLimits) =>
  new WordedError((intl) =>
    intl.formatMessage(messages.errFileTooLarge, {
      name: files.map(({ name }) => name).join('、'),
      limit: maxLabel,
    }),
  )
