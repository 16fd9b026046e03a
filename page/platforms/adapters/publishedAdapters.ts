import { compareAdapterVersions } from '../../../bridge/versions'
import { isRecord } from '../../core/isRecord'
import { type AdapterLaunch, type AdapterPackage, adapterPackages } from './adapterPackages'
import { aqoOrigin } from './serverAddress'

/** Newest versions that a server distributes. */
type AdapterManifest = Partial<Record<AdapterPackage, string>>

const members = { 'aqo-mcp': 'aqoMcp', 'hox-mcp': 'hoxMcp' } as const

/** Returns no versions when the server has no manifest or can't be reached. */
export async function readAdapterManifest(server: string): Promise<AdapterManifest> {
  const answer = await hostBridge.aqoMcpDistManifest(aqoOrigin(server)).catch(() => null)
  const published = (pkg: AdapterPackage) => {
    const version = isRecord(answer) ? answer[members[pkg]] : undefined
    if (typeof version !== 'string' || !/^\d+\.\d+\.\d+$/.test(version)) return undefined
    const { firstVersion } = adapterPackages[pkg]
    return compareAdapterVersions(version, firstVersion) < 0 ? undefined : version
  }
  return { 'aqo-mcp': published('aqo-mcp'), 'hox-mcp': published('hox-mcp') }
}

const packageUrl = (server: string, pkg: AdapterPackage, version: string) =>
  `${aqoOrigin(server)}/mcp/dist/${pkg}-${version}.tgz`

export const isAdapterPublished = (
  server: string,
  pkg: AdapterPackage,
  version: string,
): Promise<boolean> =>
  hostBridge.aqoMcpDistHead(packageUrl(server, pkg, version)).catch(() => false)

/** Installs a version if missing and returns its command. Throws when nothing can run it. */
export async function resolveAdapterLaunch(
  server: string,
  pkg: AdapterPackage,
  version: string,
  afresh?: boolean,
): Promise<AdapterLaunch> {
  const url = packageUrl(server, pkg, version)
  const { entry, node, envs } = await hostBridge.mcpAdapterEnsure({ pkg, version, url, afresh })
  if (!node) throw new Error(`Nothing on this computer can run ${pkg}`)
  return { cmd: node, args: [entry], envs }
}
