import { cp, mkdir, readdir, rm, symlink, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'
import { moveFile } from '../../files/moveFile'
import { adapterVersion } from './installedAdapters'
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

/**
 * Removes old versions and puts a link to the new one in the place of each, because chats and
 * schedules go on starting an adapter by the path it had. Ignores errors: the next update tries again.
 */
export async function replaceOtherVersions(
  adapterFolder: string,
  version: string,
  kept: readonly string[],
): Promise<void> {
  const items = await readdir(adapterFolder, { withFileTypes: true })
  const replaced = items.filter(
    (item) =>
      // Links of earlier updates may lead to a version that is removed now.
      (item.isSymbolicLink() || ![version, ...kept].includes(item.name)) &&
      // Another instance of the application may be unpacking there.
      !/\.staging-\d+$/.test(item.name),
  )
  const newest = join(adapterFolder, version)
  await Promise.allSettled(
    replaced.map(async ({ name }) => {
      const path = join(adapterFolder, name)
      await rm(path, { recursive: true })
      if (!adapterVersion.test(name)) return
      // Windows lets every user create junctions, unlike other links, but not on a company's server.
      await symlink(newest, path, 'junction').catch(() => cp(newest, path, { recursive: true }))
    }),
  )
}
