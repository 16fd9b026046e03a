import { mkdir, readdir, rm, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { moveFile } from '../../files/moveFile'
import type { TarEntry } from './tar'

/** Unpacks into a temporary folder first, so that a version is never incomplete. */
export async function unpackAdapter(folder: string, files: readonly TarEntry[]): Promise<void> {
  const staging = `${folder}.staging-${process.pid}`
  await rm(staging, { recursive: true, force: true })
  try {
    for (const { name, data } of files) {
      const path = join(staging, name)
      await mkdir(dirname(path), { recursive: true })
      await writeFile(path, data)
    }
    await rm(folder, { recursive: true, force: true })
    await moveFile(staging, folder)
  } finally {
    await rm(staging, { recursive: true, force: true })
  }
}

/** Ignores errors: the next update tries again to remove what is left. */
export async function removeOtherVersions(
  adapterFolder: string,
  kept: readonly string[],
): Promise<void> {
  const names = await readdir(adapterFolder)
  // Another instance of the application may be unpacking there.
  const others = names.filter((name) => !kept.includes(name) && !/\.staging-\d+$/.test(name))
  const removals = others.map((name) => rm(join(adapterFolder, name), { recursive: true }))
  await Promise.allSettled(removals)
}
