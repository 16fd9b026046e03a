import { callAqoTool } from '../../core/aqo/callAqoTool'
import type { ImLimits } from './fileLimits'
import { randomChars } from './imTools'
import { readBase64 } from './readBase64'

const shortestPiece = 2 ** 20

interface Upload {
  id: string
  conversation: string
  file: File
  /** Idempotency key: stays the same when the upload is tried again. */
  clientMsgId: string
  limits: ImLimits
  /** Throws when the sender has signed out, so that nothing is sent in another user's name. */
  checkWriter: () => void
}

/** Progress of an upload; `pct` is a percentage, -1 while unknown. */
export interface UploadProgress {
  phase: 'read' | 'send'
  pct: number
}

/** Uploads a file to a group: a small one in one call, a large one in pieces. */
export async function uploadFile(
  { id, conversation, file, clientMsgId, limits, checkWriter }: Upload,
  onProgress: (progress: UploadProgress) => void,
): Promise<void> {
  const about = {
    conv_id: conversation,
    name: file.name,
    mime: file.type,
    client_msg_id: clientMsgId,
  }
  if (file.size <= limits.singleMaxBytes) {
    const content_b64 = await readBase64(file, (fraction) =>
      onProgress({ phase: 'read', pct: Math.min(99, Math.round(fraction * 100)) }),
    )
    onProgress({ phase: 'send', pct: -1 })
    checkWriter()
    await callAqoTool('im_upload', { ...about, content_b64 })
    return
  }
  const pieceBytes = Math.max(shortestPiece, limits.chunkBytes)
  const total = Math.ceil(file.size / pieceBytes)
  const upload_id = `up-${id}-${randomChars(6)}`
  onProgress({ phase: 'send', pct: 0 })
  for (let index = 0; index < total; index++) {
    const piece = file.slice(index * pieceBytes, (index + 1) * pieceBytes)
    const chunk_b64 = await readBase64(piece)
    checkWriter()
    await callAqoTool('im_upload_chunk', { ...about, upload_id, index, total, chunk_b64 })
    onProgress({ phase: 'send', pct: Math.round(((index + 1) / total) * 100) })
  }
}
