import { win32 } from 'node:path'
import { isNewerVersion } from '../../../bridge/versions'
import { log } from '../../log'
import { copyTool, installTool } from './install'
import type { ToolPlaces } from './places'
import { wasRemoved } from './removalMark'
import { pathExists, readToolStatus } from './status'
import { versionOfTool } from './toolVersion'
import { replaceCommand } from './windowsTool'

/** Counted from the start of the updater. */
export const autoInstallDelayMs = 8000

/** Installs the bundled `qem` command, unless the user removed it or another `qem` exists. */
export async function autoInstallTool(places: ToolPlaces): Promise<void> {
  await refreshCopy(places).catch((error: unknown) => log.warn('CLI copy refresh failed:', error))
  try {
    const { state, conflict } = await readToolStatus(places)
    if (state !== 'not-installed' || conflict || (await wasRemoved(places))) return
    const result = await installTool(places)
    if (result.ok) log.info(`qem command installed at ${result.target}`)
    else log.info(`Automatic qem command install skipped: ${result.error}`)
  } catch (error) {
    log.warn('Automatic qem command install failed:', error)
  }
}

/** Updates the command where it is a copy instead of a link to the application's own file. */
async function refreshCopy(places: ToolPlaces): Promise<void> {
  const { platform, bundled, ownCopy, commands } = places
  const windowsCommand = platform === 'win32' ? commands[0] : undefined
  const copy = windowsCommand ?? ownCopy
  if (!bundled || !(await pathExists(copy))) return

  const [ours, installed] = await Promise.all([bundled, copy].map(versionOfTool))
  if (ours && installed && !isNewerVersion(ours, installed)) return
  if (windowsCommand) await replaceCommand(bundled, win32.dirname(windowsCommand))
  else await copyTool(bundled, copy)
}
