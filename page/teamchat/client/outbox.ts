import { AppEvents, dispatchAppEvent } from '../../core/chat/events'
import { createStore } from '../../core/store'
import type { PendingFile } from '../composer/pendingFiles'
import { WordedError } from './failure'
import { randomChars, sendText } from './imTools'
import { colabClientMessages as messages } from './messages'
import type { ImLimits } from './records'
import { type UploadProgress, uploadFile } from './uploadFile'

export interface Quote {
  seq: number
  who: string
  body: string
}

/** What a group is sent at once. */
export interface Outgoing {
  text: string
  /** By it the platform knows a text that comes a second time, as nobody knows what got through. */
  clientMsgId?: string
  quote?: Quote
  files: readonly PendingFile[]
}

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
  /** The groups that are being sent something. */
  sendingTo: readonly string[]
  /** Why something didn't go out, by group, until the next try. */
  failures: Readonly<Record<string, unknown>>
}

interface Group {
  getLimits: () => ImLimits
  /** Something has arrived in the group. Never fails. */
  onArrived: (conversation: string) => Promise<void>
}

/** Sends messages and files on, wherever the user has gone meanwhile. */
export function createOutbox({ getLimits, onArrived }: Group) {
  const store = createStore<State>({ uploads: [], sendingTo: [], failures: {} })
  const changeUpload = (id: string, change: Partial<ColabUpload>) =>
    store.set({
      uploads: store
        .get()
        .uploads.map((upload) => (upload.id === id ? { ...upload, ...change } : upload)),
    })

  const removeUpload = (id: string) =>
    store.set({ uploads: store.get().uploads.filter((upload) => upload.id !== id) })

  async function upload(conversation: string, { id: clientMsgId, file }: PendingFile) {
    const limits = getLimits()
    if (file.size > limits.maxBytes) throw tooLarge([file], limits)
    const id = `${Date.now()}-${randomChars(5)}`
    const entry = { id, conversation, name: file.name, size: file.size, startedAt: Date.now() }
    store.set({ uploads: [...store.get().uploads, { ...entry, phase: 'read', pct: 0 }] })
    try {
      await uploadFile({ id, conversation, file, clientMsgId, limits }, (progress) =>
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

  return {
    ...store,

    /**
     * The files one after the other, and then the text. What fails doesn't hold up the rest; once
     * all was tried, it is given back.
     */
    async sendAll(
      conversation: string,
      { files, ...words }: Outgoing,
      takeBack: (rest: Outgoing) => void,
    ): Promise<void> {
      const { sendingTo, failures } = store.get()
      store.set({
        sendingTo: [...sendingTo, conversation],
        failures: { ...failures, [conversation]: undefined },
      })
      const stays: PendingFile[] = []
      let unsent: typeof words = { text: '' }
      const report = (error: unknown) => {
        console.error('The project group was not reached:', error)
        store.set({ failures: { ...store.get().failures, [conversation]: error } })
      }
      for (const pending of files) {
        try {
          await upload(conversation, pending)
          await onArrived(conversation)
        } catch (error) {
          stays.push(pending)
          report(error)
        }
      }
      if (words.text.trim()) {
        try {
          await sendText(conversation, words)
          await onArrived(conversation)
        } catch (error) {
          unsent = words
          report(error)
        }
      } else if (stays.length > 0) {
        // The quote was meant for these files.
        unsent = words
      }
      takeBack({ ...unsent, files: stays })
      store.set({ sendingTo: store.get().sendingTo.filter((id) => id !== conversation) })
      dispatchAppEvent(AppEvents.TEAM_CHAT_UNREAD_CHANGED)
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
