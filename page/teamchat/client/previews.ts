import type { IntlShape } from 'react-intl'
import { createNewest } from '../../core/createNewest'
import { createStore } from '../../core/store'
import { formatFileSize } from '../files/formatFileSize'
import { WordedError } from './failure'
import { fetchFile } from './imTools'
import { messageKey } from './messageKey'
import { colabClientMessages as messages } from './messages'

/** Keyed by `messageKey`. */
type ByMessage<Value> = Readonly<Record<string, Value>>

interface State {
  previews: ByMessage<string>
  previewFailed: ByMessage<unknown>
  /** Pictures from copies on this computer. */
  localPreviews: ByMessage<string>
  localMissing: ByMessage<boolean>
}

interface Wanted {
  conversation: string
  seq: number
  mime: string
  size: number
}

const mostAtOnce = 2
const defaultMostBytes = 64 * 2 ** 20
/** Larger pictures don't fit into one reply, of which the host reads 64 MiB of Base64 text. */
const largestPicture = 47 * 2 ** 20

const nothing: State = { previews: {}, previewFailed: {}, localPreviews: {}, localMissing: {} }

const worded = (toText: (intl: IntlShape) => string) => new WordedError(toText)

const without = <Value>(record: ByMessage<Value>, key: string): ByMessage<Value> => {
  const { [key]: _gone, ...rest } = record
  return rest
}

const countBytes = (base64: string) =>
  Math.floor((base64.length * 3) / 4) - (base64.endsWith('==') ? 2 : base64.endsWith('=') ? 1 : 0)

async function loadPreview({ conversation, seq, mime, size }: Wanted) {
  if (size > largestPicture) {
    const sizes = { name: formatFileSize(size), limit: formatFileSize(largestPicture) }
    throw worded((intl) => intl.formatMessage(messages.errFileTooLarge, sizes))
  }
  const { content_b64, mime: type } = await fetchFile(conversation, seq)
  if (!content_b64) throw worded((intl) => intl.formatMessage(messages.previewEmpty))
  const bytes = countBytes(content_b64)
  if (size > 0 && Math.abs(size - bytes) > 2) {
    const counts = { bytes, expected: size }
    throw worded((intl) => intl.formatMessage(messages.previewIncomplete, counts))
  }
  return { bytes, source: `data:${type || mime || 'image/png'};base64,${content_b64}` }
}

/** Pictures of the team chat's messages. Above `mostBytes` in total, the oldest are dropped. */
export function createPreviews(mostBytes = defaultMostBytes) {
  const store = createStore(nothing)
  /** Size of each loaded picture in bytes, oldest first. */
  const sizes = new Map<string, number>()
  /** Entries of the components that show a picture. Claimed pictures stay in memory. */
  const claims = new Set<{ key: string }>()
  const waiting = new Map<string, Wanted>()
  const loading = new Set<string>()
  const askedLocal = new Set<string>()
  const startOver = createNewest()
  let isCurrent = startOver()

  function makeRoom() {
    let { previews } = store.get()
    let total = [...sizes.values()].reduce((sum, bytes) => sum + bytes, 0)
    const claimed = new Set([...claims].map(({ key }) => key))
    for (const [key, bytes] of sizes) {
      if (total <= mostBytes || sizes.size === 1) break
      if (claimed.has(key)) continue
      total -= bytes
      sizes.delete(key)
      previews = without(previews, key)
    }
    store.set({ previews })
  }

  async function load(key: string, wanted: Wanted) {
    const isStillWanted = isCurrent
    loading.add(key)
    try {
      const { bytes, source } = await loadPreview(wanted)
      if (!isStillWanted()) return
      sizes.set(key, bytes)
      store.set({ previews: { ...store.get().previews, [key]: source } })
      makeRoom()
    } catch (error) {
      if (!isStillWanted()) return
      fail(key, error)
    }
    loading.delete(key)
    loadNext()
  }

  function loadNext() {
    for (const [key, wanted] of waiting) {
      if (loading.size >= mostAtOnce) return
      waiting.delete(key)
      void load(key, wanted)
    }
  }

  function fail(key: string, error: unknown) {
    console.error('A picture of the team chat could not be shown:', error)
    sizes.delete(key)
    const { previews, previewFailed } = store.get()
    store.set({
      previews: without(previews, key),
      previewFailed: { ...previewFailed, [key]: error },
    })
  }

  /** Queues a picture for loading, unless it is loaded, loading or has failed. */
  function ask(wanted: Wanted) {
    const key = messageKey(wanted.conversation, wanted.seq)
    if (sizes.has(key) || loading.has(key) || key in store.get().previewFailed) return
    waiting.set(key, wanted)
    loadNext()
  }

  return {
    ...store,

    /** Loads a picture and keeps it in memory until the returned function is called. */
    ensurePreview(conversation: string, seq: number, mime: string, size: number): () => void {
      const claim = { key: messageKey(conversation, seq) }
      claims.add(claim)
      ask({ conversation, seq, mime, size })
      return () => void claims.delete(claim)
    },

    retryPreview(conversation: string, seq: number, mime: string, size: number) {
      const key = messageKey(conversation, seq)
      store.set({ previewFailed: without(store.get().previewFailed, key) })
      ask({ conversation, seq, mime, size })
    },

    /** Drops all pictures, and the replies to running requests. */
    clear() {
      isCurrent = startOver()
      for (const known of [sizes, waiting, loading, askedLocal]) known.clear()
      store.set(nothing)
    },

    /** Call when the browser can't draw a loaded picture. */
    markPreviewFailed: (conversation: string, seq: number) =>
      fail(
        messageKey(conversation, seq),
        worded((intl) => intl.formatMessage(messages.previewDecodeFailed)),
      ),

    /** Loads the copy on this computer, once for each message. */
    async ensureLocalPreview(conversation: string, seq: number, path: string) {
      const key = messageKey(conversation, seq)
      if (askedLocal.has(key)) return
      askedLocal.add(key)
      const isStillWanted = isCurrent
      const answer = await hostBridge.previewLocalImFile(path).catch(() => undefined)
      if (!isStillWanted()) return
      const { localPreviews, localMissing } = store.get()
      if (answer?.ok) store.set({ localPreviews: { ...localPreviews, [key]: answer.dataUrl } })
      else store.set({ localMissing: { ...localMissing, [key]: true } })
    },
  }
}
