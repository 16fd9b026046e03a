import { rm } from 'node:fs/promises'
import { moveFile } from '../files/moveFile'
import { withFile } from '../files/withFile'
import { openAnswer, withIdleTimeout } from '../web/callServer'
import { requireSecure } from '../web/requireSecure'
import { hasChecksum } from './checksum'

interface DownloadRequest {
  address: string
  /** Path of the finished file. Until then the data goes to a `.part` file. */
  file: string
  sha256?: string | null
  /** Names the download in the error message. */
  what: string
  /** `total` is 0 when the server doesn't send the length. */
  onProgress?(transferred: number, total: number): void
}

export const partOf = (file: string): string => `${file}.part`

export async function downloadFile({
  address,
  file,
  sha256,
  what,
  onProgress,
}: DownloadRequest): Promise<void> {
  // With compression, `content-length` would not match the number of bytes read.
  const { ok, status, header, body } = await openAnswer(address, {
    headers: { 'Accept-Encoding': 'identity' },
    checkAddress: requireSecure(),
  })
  if (!ok) {
    body.destroy()
    throw new Error(`HTTP ${status} downloading ${what}`)
  }
  const total = Number(header('content-length')) || 0
  const arriving = total > 0 ? untilDisconnect(withIdleTimeout(body)) : withIdleTimeout(body)
  let transferred = 0
  try {
    await withFile(partOf(file), 'w', async (part) => {
      for await (const chunk of arriving) {
        await part.appendFile(chunk)
        transferred += chunk.length
        onProgress?.(transferred, total)
      }
    })
    if (total > 0 && transferred !== total) {
      throw new Error(`Download incomplete: ${transferred}/${total} bytes`)
    }
    if (sha256 && !(await hasChecksum(partOf(file), sha256))) {
      throw new Error('Checksum mismatch — download corrupted.')
    }
    await moveFile(partOf(file), file)
  } catch (error) {
    body.destroy()
    await rm(partOf(file), { force: true })
    throw error
  }
}

/** Ends the stream where the connection broke; the caller reports how many bytes are missing. */
async function* untilDisconnect(body: AsyncIterable<Buffer>): AsyncGenerator<Buffer> {
  try {
    yield* body
  } catch {}
}
