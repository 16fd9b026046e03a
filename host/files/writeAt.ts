import type { FileHandle } from 'node:fs/promises'

/** Writes all bytes from a position on; a single write may take only a part of them. */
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
