import type { FileHandle } from 'node:fs/promises'

/** Writes all bytes at this position, in several steps if one write takes only a part. */
export async function writeAt(file: FileHandle, position: number, bytes: Buffer): Promise<void> {
  let written = 0
  while (written < bytes.length) {
    const { bytesWritten } = await file.write(
      bytes,
      written,
      bytes.length - written,
      position + written,
    )
    written += bytesWritten
  }
}
