import { randomUUID } from 'node:crypto'
import { mkdir, rm, stat, writeFile } from 'node:fs/promises'
import { dirname } from 'node:path'
import { moveFile } from './moveFile'

/**
 * Writes a whole file, and its folder where missing, in one step: a reader sees the old text or the
 * new one, never a part. Of two windows that write at once the later one wins.
 */
export async function replaceFile(path: string, text: string): Promise<void> {
  const unfinished = `${path}.tmp-${randomUUID()}`
  await mkdir(dirname(path), { recursive: true })
  // What only its owner may read stays so.
  const mode = await stat(path).then(
    (replaced) => replaced.mode,
    () => undefined,
  )
  try {
    await writeFile(unfinished, text, { mode })
    await moveFile(unfinished, path)
  } catch (error) {
    await rm(unfinished, { force: true })
    throw error
  }
}
