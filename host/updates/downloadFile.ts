import { createHash } from 'node:crypto'
import { rename, rm } from 'node:fs/promises'
import { withFile } from '../files/withFile'
import { secureGet } from './secureGet'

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
  const answer = await secureGet(address, { headers: { 'Accept-Encoding': 'identity' } })
  if (answer.status < 200 || answer.status > 299) {
    throw new Error(`HTTP ${answer.status} downloading ${what}`)
  }
  const total = Number(answer.header('content-length')) || 0
  const body = total > 0 ? untilCut(answer.body) : answer.body
  const hash = createHash('sha256')
  let transferred = 0
  try {
    await withFile(partOf(file), 'w', async (part) => {
      for await (const chunk of body) {
        await part.appendFile(chunk)
        hash.update(chunk)
        transferred += chunk.length
        onProgress?.(transferred, total)
      }
    })
    if (total > 0 && transferred !== total) {
      throw new Error(`Download incomplete: ${transferred}/${total} bytes`)
    }
    if (sha256 && hash.digest('hex') !== sha256.toLowerCase()) {
      throw new Error('Checksum mismatch — download corrupted.')
    }
    await rename(partOf(file), file)
  } catch (error) {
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
