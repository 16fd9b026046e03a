import { readdir, readFile, stat } from 'node:fs/promises'
import { join } from 'node:path'
import { getQemConfigDir } from '../../backend/configYaml'
import { findReferencedVersions } from './configReferences'
import { installedVersions, versionFolder } from './installedAdapters'

/** How long a replaced version is kept, because chats and schedules still contain its path. */
const keptAfterSuccessorMs = 90 * 24 * 60 * 60_000

/** Versions used by recipes, which keep an extension's path as it was when they were saved. */
async function findInRecipes(pkg: string): Promise<string[]> {
  const folder = join(getQemConfigDir(), 'recipes')
  const names = await readdir(folder, { recursive: true }).catch(() => [])
  const texts = names
    .filter((name) => /\.(ya?ml|json)$/i.test(name))
    .map((name) => readFile(join(folder, name), 'utf8').catch(() => ''))
  return findReferencedVersions((await Promise.all(texts)).join('\n'), pkg)
}

/** Installed versions that must not be removed, besides those in the configuration. */
export async function findKeptVersions(userDataDir: string, pkg: string): Promise<string[]> {
  const versions = await installedVersions(userDataDir, pkg)
  const installedAt = await Promise.all(
    versions.map(
      async (version) => (await stat(versionFolder(userDataDir, { pkg, version }))).mtimeMs,
    ),
  )
  const isRecent = (_version: string, index: number) =>
    // The two newest are always kept, one as a fallback for the other.
    index < 2 || Date.now() - (installedAt[index - 1] ?? 0) < keptAfterSuccessorMs
  return [...versions.filter(isRecent), ...(await findInRecipes(pkg))]
}
