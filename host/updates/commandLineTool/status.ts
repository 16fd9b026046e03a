import { constants } from 'node:fs'
import { access, lstat, realpath } from 'node:fs/promises'
import { delimiter, join } from 'node:path'
import type { CliCommandStatus } from '../../../bridge/records/updates'
import { buildToolEnv } from '../../backend/childEnvironment'
import { readTerminal } from '../../backend/terminal'
import { fetchReleaseManifest } from '../releaseManifest'
import type { ToolPlaces } from './places'
import { releasedTool } from './releaseTool'
import { versionIn, versionOfTool } from './toolVersion'

const manifestTimeoutMs = 5000

/** Finds out whether `qem` is installed, and whether by this application. */
export async function readToolStatus(places: ToolPlaces): Promise<CliCommandStatus> {
  const { flatpakId, bundled, platform, commands } = places
  if (flatpakId) return { state: 'flatpak', alias: `alias qem='flatpak run ${flatpakId}'` }

  if (!bundled) {
    const target = platform === 'win32' ? undefined : await findTool(places)
    if (!target) return { state: 'dev' }
    const known = await versions(target, places)
    return { state: 'installed', target, source: 'release-download', ...known }
  }
  const target = await firstOf(commands, (command) => isOurs(command, places))
  if (target) {
    return { state: 'installed', target, source: bundled, ...(await versions(target, places)) }
  }
  const conflict = await firstOf(commands, pathExists)
  return { state: 'not-installed', source: bundled, ...(conflict && { conflict }) }
}

/** Whether anything exists at this path, even a broken link. */
export const pathExists = (path: string): Promise<boolean> => succeeds(lstat(path))

async function findTool({ commands }: ToolPlaces): Promise<string | undefined> {
  const { PATH = '' } = buildToolEnv({ terminal: await readTerminal() })
  const folders = PATH.split(delimiter).filter(Boolean)
  const found = await firstOf(
    folders.map((folder) => join(folder, 'qem')),
    async (path) => {
      const isFile = (await realStatus(path))?.isFile()
      return isFile === true && succeeds(access(path, constants.X_OK))
    },
  )
  return found ?? firstOf(commands, pathExists)
}

async function isOurs(command: string, places: ToolPlaces): Promise<boolean> {
  const status = await lstat(command).catch(() => undefined)
  if (places.platform === 'win32') return status?.isFile() ?? false
  if (!status?.isSymbolicLink()) return false
  const [target, ...own] = await Promise.all(
    [command, places.bundled ?? '', places.ownCopy].map((path) =>
      realpath(path).catch(() => undefined),
    ),
  )
  return target !== undefined && own.includes(target)
}

/** `latestVersion` is missing when no download exists for this computer. */
async function versions(tool: string, places: ToolPlaces) {
  const [version, manifest] = await Promise.all([
    versionOfTool(tool),
    fetchReleaseManifest(manifestTimeoutMs).catch(() => undefined),
  ])
  const released = releasedTool(manifest, places) && manifest?.cli?.version
  return { version, latestVersion: versionIn(released) }
}

const realStatus = async (path: string) =>
  realpath(path)
    .then(lstat)
    .catch(() => undefined)

const succeeds = (work: Promise<unknown>): Promise<boolean> =>
  work.then(
    () => true,
    () => false,
  )

async function firstOf(
  paths: string[],
  matches: (path: string) => Promise<boolean>,
): Promise<string | undefined> {
  for (const path of paths) if (await matches(path)) return path
  return undefined
}
