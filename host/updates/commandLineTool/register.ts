import { app } from 'electron'
import { handle } from '../../bridge'
import { inOrder } from '../../files/inOrder'
import { autoInstallDelayMs, autoInstallTool } from './autoInstall'
import { installTool } from './install'
import { toolPlaces } from './places'
import { removeTool } from './remove'
import { readToolStatus } from './status'

/** Runs one change at a time, because all of them write the same files. */
const enqueue = inOrder()

export function registerTool(): void {
  handle('getCliCommandStatus', () => readToolStatus(toolPlaces()))
  handle('installCliCommand', () => enqueue(() => installTool(toolPlaces())))
  handle('uninstallCliCommand', () => enqueue(() => removeTool(toolPlaces())))
}

export function scheduleToolInstall(): void {
  if (!app.isPackaged) return
  setTimeout(() => enqueue(() => autoInstallTool(toolPlaces())), autoInstallDelayMs).unref()
}
