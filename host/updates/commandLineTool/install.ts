import { chmod, copyFile, lstat, mkdir, rename, rm, symlink } from 'node:fs/promises'
import { dirname } from 'node:path'
import type { CliInstallResult } from '../../../bridge/records/updates'
import { isNewerVersion } from '../../../bridge/versions'
import { errorText } from '../../errors'
import { log } from '../../log'
import type { ToolPlaces } from './places'
import { downloadTool } from './releaseTool'
import { forgetRemoval } from './removalMark'
import { pathExists, readToolStatus } from './status'
import { installOnWindows } from './windowsTool'

const refuse = (error: string): CliInstallResult => ({ ok: false, error })

/** Installs `qem` on the user's search path, or updates it. */
export async function installTool(places: ToolPlaces): Promise<CliInstallResult> {
  const { platform, bundled, userCommand } = places
  await forgetRemoval(places)
  const status = await readToolStatus(places)
  if (status.state === 'flatpak') return refuse('Not supported inside Flatpak sandbox.')

  if (status.state === 'installed' && status.target) {
    const { target, version, latestVersion } = status
    const isOutdated = version && latestVersion && isNewerVersion(latestVersion, version)
    if (!isOutdated) return { ok: true, target }
    const command = (await isManaged(target, places)) ? target : userCommand
    return installRelease(places, command, 'Release CLI update failed:')
  }
  if (bundled) {
    try {
      return await installBundled(places, bundled)
    } catch (error) {
      return refuse(errorText(error))
    }
  }
  if (platform === 'win32') {
    return refuse('CLI command setup is available in packaged builds only.')
  }
  return installRelease(places, userCommand, 'Release CLI download failed:')
}

export async function isManaged(command: string, { userCommand }: ToolPlaces): Promise<boolean> {
  return command === userCommand || (await lstat(command)).isSymbolicLink()
}

async function installRelease(
  places: ToolPlaces,
  command: string,
  failure: string,
): Promise<CliInstallResult> {
  try {
    return { ok: true, target: await link(command, await downloadTool(places)) }
  } catch (error) {
    log.error(failure, error)
    return refuse(errorText(error))
  }
}

async function installBundled(places: ToolPlaces, bundled: string): Promise<CliInstallResult> {
  const { platform, commands, bundledVanishes } = places
  const [first = ''] = commands
  if (platform === 'win32') return { ok: true, target: await installOnWindows(bundled, first) }

  const taken = await Promise.all(commands.map(pathExists))
  const free = commands.filter((_command, index) => !taken[index])
  if (free.length === 0) {
    return refuse(
      `A different 'qem' already exists at ${first}. Remove it first if you want qem Desktop to manage it.`,
    )
  }
  const tool = bundledVanishes ? await copyTool(bundled, places.ownCopy) : bundled
  for (const command of free) {
    try {
      return { ok: true, target: await link(command, tool) }
    } catch (error) {
      log.warn(`Could not install qem command at ${command}:`, error)
    }
  }
  const folders = free.map((command) => dirname(command)).join(' or ')
  return refuse(
    `Could not write to ${folders}. Create the link manually: ln -s "${tool}" ${free[0]}`,
  )
}

/** Copies the tool, then renames the copy, which works even while the old one is running. */
export async function copyTool(tool: string, ownCopy: string): Promise<string> {
  const staging = `${ownCopy}.staging`
  await mkdir(dirname(ownCopy), { recursive: true })
  await copyFile(tool, staging)
  await chmod(staging, 0o755)
  await rename(staging, ownCopy)
  return ownCopy
}

async function link(command: string, tool: string): Promise<string> {
  await mkdir(dirname(command), { recursive: true })
  await rm(command, { force: true })
  await symlink(tool, command)
  return command
}
