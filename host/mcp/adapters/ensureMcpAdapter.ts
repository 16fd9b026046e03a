import { app } from 'electron'
import type {
  McpAdapterRequest,
  McpAdapterResult,
  McpAdapterSelfTest,
} from '../../../bridge/records/backend'
import type { AqoClient } from '../../aqo/aqoClient'
import { type ConfigYaml, readConfigYaml, writeConfigYaml } from '../../backend/configYaml'
import { errorText } from '../../errors'
import { inOrder } from '../../files/inOrder'
import { log } from '../../log'
import { webAddress } from '../../webAddress'
import { probePlatformAdapter } from '../selfTest/probePlatformAdapter'
import { findReferencedVersions, rewireAdapterConfig } from './configReferences'
import { downloadAdapter } from './downloadAdapter'
import {
  type Adapter,
  adapterEntry,
  adapterFolder,
  adapterVersion,
  installedVersions,
  versionFolder,
} from './installedAdapters'
import { findKeptVersions } from './keptVersions'
import { resolveAdapterNodeRuntime } from './nodeRuntime'
import type { TarEntry } from './tar'
import { replaceOtherVersions, unpackAdapter } from './versionFolders'

type SignIn = AqoClient['access']

const enqueue = inOrder()

/** Installs a version of an adapter if it is missing, and makes the backend use it. */
export async function ensureMcpAdapter(
  request: McpAdapterRequest,
  signIn?: SignIn,
): Promise<McpAdapterResult> {
  const { pkg, version, url } = request
  if (!/^[a-z0-9][a-z0-9-]*$/.test(pkg) || !adapterVersion.test(version) || !isPackageUrl(url)) {
    throw new Error('mcp-adapter-ensure: invalid arguments')
  }
  const entry = adapterEntry(app.getPath('userData'), request)
  const files = await findMissingFiles(request, signIn)
  const rewired = await enqueue(() => install(request, files, signIn))
  const runtime = await resolveAdapterNodeRuntime()
  return { entry, node: runtime?.cmd ?? null, envs: runtime?.envs ?? {}, rewired }
}

async function findMissingFiles(request: McpAdapterRequest, signIn?: SignIn) {
  const { pkg, version } = request
  const isInstalled = (await installedVersions(app.getPath('userData'), pkg)).includes(version)
  if (isInstalled && !request.afresh) return []
  try {
    return await downloadAdapter(request, signIn?.server)
  } catch (error) {
    if (!isInstalled) throw error
    log.warn(`${pkg} stays as it is: ${errorText(error)}`)
    return []
  }
}

const isPackageUrl = (url: string): boolean => webAddress(url)?.pathname.endsWith('.tgz') ?? false

/** Returns the paths that were replaced in the backend's configuration. */
async function install(
  adapter: Adapter,
  files: readonly TarEntry[],
  signIn?: SignIn,
): Promise<string[]> {
  const { pkg, version } = adapter
  const userDataDir = app.getPath('userData')
  const entry = adapterEntry(userDataDir, adapter)
  const config = await readConfigYaml()
  const named = config && findReferencedVersions(config.content, pkg)
  // An unreadable configuration may use any version, so all are kept.
  const kept = named && [...new Set([...named, ...(await findKeptVersions(userDataDir, pkg))])]

  if (files.length > 0) {
    await unpackAdapter(versionFolder(userDataDir, adapter), files)
    if (kept) await replaceOtherVersions(adapterFolder(userDataDir, pkg), version, kept)
  }
  const rewired = config ? await rewire(config, userDataDir, adapter, signIn) : []
  const list = (versions: string[]) => versions.join(',') || 'none'
  log.info(
    `Adapter ensure ${pkg}@${version} → ${entry} (kept: ${kept ? list(kept) : 'all'}; ` +
      `config refs: ${named ? list(named) : 'unreadable'}; rewired: ${rewired.length})`,
  )
  return rewired
}

async function rewire(
  config: ConfigYaml,
  userDataDir: string,
  adapter: Adapter,
  signIn?: SignIn,
): Promise<string[]> {
  const change = ({ content }: ConfigYaml) => rewireAdapterConfig(content, userDataDir, adapter)
  if (change(config).replaced.length === 0) return []
  try {
    // If the new version doesn't start, the configuration keeps the old one.
    if (!(await canStart(adapter, signIn))) return []
    // Read again, because a backend may have saved changes during the test above.
    const latest = (await readConfigYaml()) ?? config
    const { text, replaced } = change(latest)
    if (replaced.length > 0) await writeConfigYaml({ path: latest.path, content: text })
    return replaced
  } catch (error) {
    const { pkg, version } = adapter
    log.warn(`Adapter config rewrite failed for ${pkg}@${version}: ${errorText(error)}`)
    return []
  }
}

async function canStart(adapter: Adapter, signIn?: SignIn): Promise<boolean> {
  const { cmd = '' } = (await resolveAdapterNodeRuntime()) ?? {}
  const pkg = adapter.pkg as McpAdapterSelfTest['pkg']
  const args = [adapterEntry(app.getPath('userData'), adapter)]
  const { tools, errorCode, detail } = await probePlatformAdapter({ pkg, cmd, args }, signIn)
  if (tools.length > 0) return true
  log.warn(`${pkg}@${adapter.version} doesn't start: ${detail ?? errorCode}`)
  return false
}
