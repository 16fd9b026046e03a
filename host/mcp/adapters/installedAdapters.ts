import { existsSync } from 'node:fs'
import { readdir } from 'node:fs/promises'
import { join } from 'node:path'
import { isNewerVersion } from '../../../bridge/versions'

export interface Adapter {
  pkg: string
  version: string
}

export const adapterVersion = /^\d+\.\d+\.\d+$/

/** Contains one folder for each version. */
export const adapterFolder = (userDataDir: string, pkg: string): string =>
  join(userDataDir, 'mcp', pkg)

export const versionFolder = (userDataDir: string, { pkg, version }: Adapter): string =>
  join(adapterFolder(userDataDir, pkg), version)

/** The adapter's main script. A version counts as installed if this exists. */
export const adapterEntry = (userDataDir: string, adapter: Adapter): string =>
  join(versionFolder(userDataDir, adapter), 'package', 'server.js')

/** Newest first. Leaves out the links that take the place of removed versions. */
export async function installedVersions(userDataDir: string, pkg: string): Promise<string[]> {
  const folder = adapterFolder(userDataDir, pkg)
  const items = await readdir(folder, { withFileTypes: true }).catch(() => [])
  return items
    .filter((item) => adapterVersion.test(item.name) && !item.isSymbolicLink())
    .map(({ name }) => name)
    .filter((version) => existsSync(adapterEntry(userDataDir, { pkg, version })))
    .sort((a, b) => (isNewerVersion(a, b) ? -1 : 1))
}
