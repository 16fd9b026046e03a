import { rm } from 'node:fs/promises'
import { moveFile } from '../files/moveFile'
import { withFile } from '../files/withFile'
import { openAnswer, untilSilent } from '../web/callServer'
import { requireSecure } from '../web/redirects'
import { hasChecksum } from './checksum'

interface DownloadRequest {
  address: string
  /** Where the finished file goes; there is never a part of it. */
  file: string
  sha256?: string | null
  /** What the error of a refused request says after "downloading". */
  what: string
  /** `total` is 0 when the server doesn't tell. */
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
  // A packed transfer would not have the length that the header tells.
  const { ok, status, header, body } = await openAnswer(address, {
    headers: { 'Accept-Encoding': 'identity' },
    checkAddress: requireSecure(),
  })
  if (!ok) {
    body.destroy()
    throw new Error(`HTTP ${status} downloading ${what}`)
  }
  const total = Number(header('content-length')) || 0
  const arriving = total > 0 ? untilCut(untilSilent(body)) : untilSilent(body)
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

/** What came before the connection broke. The announced length tells how much is missing. */
async function* untilCut(body: AsyncIterable<Buffer>): AsyncGenerator<Buffer> {
  try {
    yield* body
  } catch {}
}
