import { createStore } from '../../core/store'
import { WordedError } from './failure'
import { fetchFile } from './imTools'
import { messageKey } from './messageKey'
import { colabClientMessages as messages } from './messages'
import { onFilesSavedElsewhere, readSavedFiles, type SavedFile, storeSavedFile } from './savedFiles'

export type ColabFileState =
  SavedFile | { status: 'busy'; name: string } | { status: 'error'; name: string; error: unknown }

export type FileStates = Readonly<Record<string, ColabFileState>>

const shortestPiece = 2 ** 20

/** What the system opens as a picture. The sender's word about a file's type counts for nothing. */
const pictureName = /\.(png|jpe?g|gif|webp|bmp|heic)$/i

const cannotWrite = () => new WordedError((intl) => intl.formatMessage(messages.errWriteFile))
const nothingCame = () => new WordedError((intl) => intl.formatMessage(messages.previewEmpty))

type Answer<Value> = ({ ok: true } & Value) | { ok: false; error: string }

/** What the host has done, or the reason that it gives. */
function demand<Value>(answer: Answer<Value>): Value {
  if (answer.ok) return answer
  throw answer.error ? new Error(answer.error) : cannotWrite()
}

/** Fetches a file piece by piece, straight to the disk. */
async function saveFile(conversation: string, seq: number, givenName: string, pieceBytes: number) {
  const length = Math.max(shortestPiece, pieceBytes)
  let piece = await fetchFile(conversation, seq, { offset: 0, length })
  const { token } = demand(await hostBridge.saveImFileStart(piece.name || givenName))
  try {
    for (let offset = 0; ; ) {
      const { size } = demand(await hostBridge.saveImFileAppend(token, piece.content_b64))
      if (!piece.has_more) return demand(await hostBridge.saveImFileFinish(token))
      // More was announced, so this is no end.
      if (size === offset) throw nothingCame()
      offset = size
      piece = await fetchFile(conversation, seq, { offset, length })
    }
  } catch (error) {
    await hostBridge.saveImFileAbort(token).catch(() => {})
    throw error
  }
}

/** The files of messages that are on their way to this computer, or there. */
export function createDownloads(getPieceBytes: () => number, onFailure: (error: unknown) => void) {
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
      const file = await saveFile(conversation, seq, name, getPieceBytes())
      setState(key, { status: 'done', name: file.name, path: file.path })
    } catch (error) {
      setState(key, { status: 'error', name, error })
      onFailure(error)
    }
  }

  /** Shows a saved file. One that has been moved or deleted is fetched again. */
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

    /** Only pictures are opened; whatever else a file may be, its folder is shown. */
    openFile(conversation: string, seq: number, name: string) {
      const state = store.get().fileStates[messageKey(conversation, seq)]
      const opens = state?.status === 'done' && pictureName.test(state.path)
      return show(conversation, seq, name, opens)
    },
  }
}
