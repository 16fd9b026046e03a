/*
 * Connects the pages' requests about the command-line tool to the functions that read, install and
 * remove it, and schedules an automatic install for packaged builds. Status requests don't wait
 * for running changes.
 */
import { app } from 'electron'
import { handle } from '../../bridge'
import { inOrder } from '../../files/inOrder'
import { autoInstallTool } from './autoInstall'
import { installTool } from './install'
import { toolPlaces } from './places'
import { removeTool } from './remove'
import { readToolStatus } from './status'

const autoInstallMs = 8000

/** Changes share their files, so each waits for the one before. */
const inTurn = inOrder()

export function registerTool(): void {
  handle('getCliCommandStatus', () => readToolStatus(toolPlaces()))
  handle('installCliCommand', () => inTurn(() => installTool(toolPlaces())))
  handle('uninstallCliCommand', () => inTurn(() => removeTool(toolPlaces())))
}

export function scheduleToolInstall(): void {
  if (!app.isPackaged) return
  // The automatic install joins the same queue, and unref keeps its timer from holding the process
  // open.
  setTimeout(() => inTurn(() => autoInstallTool(toolPlaces())), autoInstallMs).unref()
}
