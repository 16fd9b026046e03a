import { randomUUID } from 'node:crypto'
import { mkdir, rm, stat, writeFile } from 'node:fs/promises'
import { dirname } from 'node:path'
import { moveFile } from './moveFile'

/**
 * Writes a file atomically, so that readers see either the old or the new text, and creates its
 * folder. If two windows write at once, the later one wins.
 */
export async function replaceFile(path: string, text: string): Promise<void> {
  const unfinished = `${path}.tmp-${randomUUID()}`
  await mkdir(dirname(path), { recursive: true })
  // Keep the permissions of a file that only its owner may read.
  const mode = await stat(path).then(
    (replaced) => replaced.mode,
    () => undefined,
  )
  try {
    // Without `flush` a power cut soon after could leave an empty file in place of the old one.
    await writeFile(unfinished, text, { mode, flush: true })
    await moveFile(unfinished, path)
  } catch (error) {
    await rm(unfinished, { force: true })
    throw error
  }
}
