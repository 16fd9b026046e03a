import { createStore } from '../../core/store'
import { withLabel } from '../../ui/joinTexts'
import { WordedError } from './failure'
import { type ImLimits, tooLarge } from './fileLimits'
import { fetchFile } from './imTools'
import { messageKey } from './messageKey'
import { colabClientMessages as messages } from './messages'
import { onFilesSavedElsewhere, readSavedFiles, type SavedFile, storeSavedFile } from './savedFiles'

export type ColabFileState =
  SavedFile | { status: 'busy'; name: string } | { status: 'error'; name: string; error: unknown }

export type FileStates = Readonly<Record<string, ColabFileState>>

const shortestPiece = 2 ** 20

/** Names of files that the system opens as pictures. The type given by the sender isn't trusted. */
const pictureName = /\.(png|jpe?g|gif|webp|bmp|heic)$/i

const cannotWrite = (reason: string) =>
  new WordedError((intl) => {
    const text = intl.formatMessage(messages.errWriteFile)
    return reason ? withLabel(intl, text, reason) : text
  })
const nothingCame = () => new WordedError((intl) => intl.formatMessage(messages.previewEmpty))

type Answer<Value> = ({ ok: true } & Value) | { ok: false; error: string }

/** Returns the host's answer when it succeeded, else throws its reason. */
function unwrap<Value>(answer: Answer<Value>): Value {
  if (answer.ok) return answer
  throw cannotWrite(answer.error)
}

/** Downloads a file in pieces and writes each straight to the disk. */
async function saveFile(conversation: string, seq: number, givenName: string, limits: ImLimits) {
  const length = Math.max(shortestPiece, limits.getChunkBytes)
  let piece = await fetchFile(conversation, seq, { offset: 0, length })
  const { token } = unwrap(await hostBridge.saveImFileStart(piece.name || givenName))
  try {
    for (let offset = 0; ; ) {
      const { size } = unwrap(await hostBridge.saveImFileAppend(token, piece.content_b64))
      if (!piece.has_more) return unwrap(await hostBridge.saveImFileFinish(token))
      // An empty piece can't be the end: the platform has announced more.
      if (size === offset) throw nothingCame()
      // The platform accepts no larger files, so it may be repeating the same piece endlessly.
      if (size > limits.maxBytes) throw tooLarge([{ name: givenName }], limits)
      offset = size
      piece = await fetchFile(conversation, seq, { offset, length })
    }
  } catch (error) {
    await hostBridge.saveImFileAbort(token).catch(() => {})
    throw error
  }
}

/** Downloads of the messages' files, running, failed and completed. */
export function createDownloads(getLimits: () => ImLimits, onFailure: (error: unknown) => void) {
  const store = createStore<{ fileStates: FileStates }>({ fileStates: readSavedFiles() })
  onFilesSavedElsewhere(() =>
    store.set({ fileStates: { ...store.get().fileStates, ...readSavedFiles() } }),
  )

  function setState(key: string, state: ColabFileState) {
    store.set({ fileStates: { ...store.get().fileStates, [key]: state } })
    storeSavedFile(key, state.status === 'done' ? state : undefined)
  }

  async function downloadFile(conversation: string, seq: number, name: string): Promise<void> {
    const key = messageKey(conversation, seq)
    if (store.get().fileStates[key]?.status === 'busy') return
    setState(key, { status: 'busy', name })
    try {
      const file = await saveFile(conversation, seq, name, getLimits())
      setState(key, { status: 'done', name: file.name, path: file.path })
    } catch (error) {
      setState(key, { status: 'error', name, error })
      onFailure(error)
    }
  }

  /** Shows a saved file, or downloads it again when it has been moved or deleted. */
  async function show(conversation: string, seq: number, name: string, opens: boolean) {
    const state = store.get().fileStates[messageKey(conversation, seq)]
    if (state?.status === 'done') {
      const isShown = opens
        ? (await hostBridge.openLocalFile(state.path)).ok
        : (await hostBridge.revealLocalPath(state.path)).success
      if (isShown) return
    }
    await downloadFile(conversation, seq, name)
  }

  return {
    ...store,
    downloadFile,

    revealFile: (conversation: string, seq: number, name: string) =>
      show(conversation, seq, name, false),

    /** Opens only pictures. Other files may be programs, so they are shown in their folder. */
    openFile(conversation: string, seq: number, name: string) {
      const state = store.get().fileStates[messageKey(conversation, seq)]
      const opens = state?.status === 'done' && pictureName.test(state.path)
      return show(conversation, seq, name, opens)
    },
  }
}
