import { existsSync } from 'node:fs'
import { cp, rm } from 'node:fs/promises'
import { errorText } from '../../errors'
import { log } from '../../log'
import { findStartedVersions } from './configReferences'
import { adapterEntry, installedVersions, versionFolder } from './installedAdapters'

export const platformAdapters = ['aqo-mcp', 'hox-mcp'] as const

/**
 * Backends start adapters by the paths in their configuration. If such a version is missing, the
 * newest installed one is copied there, so that chats still have its tools.
 */
export async function repairAdapterEntrypoints(
  userDataDir: string,
  configText: string,
): Promise<void> {
  for (const pkg of platformAdapters) {
    const [donor] = await installedVersions(userDataDir, pkg)
    if (!donor) continue
    for (const version of findStartedVersions(configText, userDataDir, pkg)) {
      const entry = adapterEntry(userDataDir, { pkg, version })
      if (existsSync(entry)) continue
      const folder = versionFolder(userDataDir, { pkg, version })
      try {
        await rm(folder, { recursive: true, force: true })
        await cp(versionFolder(userDataDir, { pkg, version: donor }), folder, { recursive: true })
        log.info(`Repaired ${pkg}@${version} entrypoint from ${donor} (${entry})`)
      } catch (error) {
        log.warn(`${pkg}@${version} could not be repaired: ${errorText(error)}`)
        await rm(folder, { recursive: true, force: true })
      }
    }
  }
}
