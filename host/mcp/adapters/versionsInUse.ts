import { readdir, readFile, stat } from 'node:fs/promises'
import { join } from 'node:path'
import { getQemConfigDir } from '../backendConfig'
import { findReferencedVersions } from './configReferences'
import { installedVersions, versionFolder } from './installedAdapters'

/** Chats and schedules keep the path of the version that they began with. */
const keptAfterSuccessorMs = 90 * 24 * 60 * 60_000

/** The versions that the files of recipes start, as a recipe keeps an extension as it was chosen. */
async function findInRecipes(pkg: string): Promise<string[]> {
  const folder = join(getQemConfigDir(), 'recipes')
  const names = await readdir(folder, { recursive: true }).catch(() => [])
  const texts = names
    .filter((name) => /\.(ya?ml|json)$/i.test(name))
    .map((name) => readFile(join(folder, name), 'utf8').catch(() => ''))
  return findReferencedVersions((await Promise.all(texts)).join('\n'), pkg)
}

/** The installed versions that must stay when a new one comes, apart from what the configuration names. */
export async function findVersionsInUse(userDataDir: string, pkg: string): Promise<string[]> {
  const versions = await installedVersions(userDataDir, pkg)
  const installedAt = await Promise.all(
    versions.map(
      async (version) => (await stat(versionFolder(userDataDir, { pkg, version }))).mtimeMs,
    ),
  )
  const isRecent = (_version: string, index: number) =>
    // The two newest stay in any case: one of them is the fallback of the other.
    index < 2 || Date.now() - (installedAt[index - 1] ?? 0) < keptAfterSuccessorMs
  return [...versions.filter(isRecent), ...(await findInRecipes(pkg))]
}
