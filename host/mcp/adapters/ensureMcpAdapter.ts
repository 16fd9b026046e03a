import { existsSync } from 'node:fs'
import { app } from 'electron'
import type { McpAdapterRequest, McpAdapterResult } from '../../../bridge/records/backend'
import { errorText } from '../../errors'
import { inOrder } from '../../files/inOrder'
import { log } from '../../log'
import { webAddress } from '../../webAddress'
import { type ConfigYaml, readConfigYaml, writeConfigYaml } from '../backendConfig'
import { downloadAdapter } from './adapterPackage'
import { findReferencedVersions, rewireAdapterConfig } from './configReferences'
import {
  type Adapter,
  adapterEntry,
  adapterFolder,
  adapterVersion,
  installedVersions,
  versionFolder,
} from './installedAdapters'
import { resolveAdapterNodeRuntime } from './nodeRuntime'
import type { TarEntry } from './tar'
import { removeOtherVersions, unpackAdapter } from './versionFolders'

const inTurn = inOrder()

/** Installs a version of an adapter where it is missing, and has the backend use it. */
export async function ensureMcpAdapter(
  request: McpAdapterRequest,
  signedInServer?: string,
): Promise<McpAdapterResult> {
  const { pkg, version, url } = request
  if (!/^[a-z0-9][a-z0-9-]*$/.test(pkg) || !adapterVersion.test(version) || !isPackageUrl(url)) {
    throw new Error('mcp-adapter-ensure: invalid arguments')
  }
  const entry = adapterEntry(app.getPath('userData'), request)
  const files = existsSync(entry) ? [] : await downloadAdapter(request, signedInServer)
  const rewired = await inTurn(() => install(request, files))
  const runtime = await resolveAdapterNodeRuntime()
  return { entry, node: runtime?.cmd ?? null, envs: runtime?.envs ?? {}, rewired }
}

const isPackageUrl = (url: string): boolean => webAddress(url)?.pathname.endsWith('.tgz') ?? false

/** Answers the paths that the backend's configuration no longer uses. */
async function install(adapter: Adapter, files: readonly TarEntry[]): Promise<string[]> {
  const { pkg, version } = adapter
  const userDataDir = app.getPath('userData')
  const entry = adapterEntry(userDataDir, adapter)
  const config = await readConfigYaml()
  const named = config && findReferencedVersions(config.content, pkg)
  const newest = (await installedVersions(userDataDir, pkg)).slice(0, 2)
  // Without the configuration nobody knows which versions are in use.
  const kept = named && [...new Set([...named, ...newest])]

  if (!existsSync(entry)) {
    await unpackAdapter(versionFolder(userDataDir, adapter), files)
    if (kept) await removeOtherVersions(adapterFolder(userDataDir, pkg), [version, ...kept])
  }
  const rewired = config ? await rewire(config, userDataDir, adapter) : []
  const list = (versions: string[]) => versions.join(',') || 'none'
  log.info(
    `Adapter ensure ${pkg}@${version} → ${entry} (kept: ${kept ? list(kept) : 'all'}; ` +
      `config refs: ${named ? list(named) : 'unreadable'}; rewired: ${rewired.length})`,
  )
  return rewired
}

async function rewire(
  { path, content }: ConfigYaml,
  userDataDir: string,
  adapter: Adapter,
): Promise<string[]> {
  const { text, replaced } = rewireAdapterConfig(content, userDataDir, adapter)
  if (replaced.length === 0) return []
  try {
    await writeConfigYaml({ path, content: text })
    return replaced
  } catch (error) {
    const { pkg, version } = adapter
    log.warn(`Adapter config rewrite failed for ${pkg}@${version}: ${errorText(error)}`)
    return []
  }
}
