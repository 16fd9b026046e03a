/*
 * Connects the pages' requests to the shared updater and later starts it. The handlers are
 * registered at once, so a page may ask before the delayed start; the updater is then created on
 * first use.
 */
import { started } from '../app/firstWindow'
import { handle } from '../bridge'
import { log } from '../log'
import { registerTool, scheduleToolInstall } from './commandLineTool/register'
import { getUpdater, installAndQuit } from './sharedUpdater'
import { updateState } from './updateState'

const startMs = 2000

/** Answers the pages' requests about updates and the command-line tool. */
export function registerUpdates(): void {
  log.info('Registering update IPC handlers...')
  handle('checkForUpdates', async () => {
    // Only the error is returned; a found release reaches the pages through the updater's events.
    return { updateInfo: null, error: await getUpdater().check('manual') }
  })
  handle('downloadUpdate', () => {
    const updater = getUpdater()
    return updater.download.isRunning ? { success: true, error: null } : updater.downloadChosen()
  })
  handle('installUpdate', installAndQuit)
  handle('snoozeUpdate', (_sender, minutes) => ({
    ok: true,
    ...getUpdater().remindLater(minutes),
  }))
  handle('getUpdateState', updateState.get)
  registerTool()

  // Starts later, so that update checks don't compete with the first window for the network.
  void started.then(() => setTimeout(startUpdater, startMs).unref())
}

function startUpdater(): void {
  log.info('Setting up auto-updater after window creation...')
  // A failure is only logged, so that the tool's install is still scheduled.
  try {
    getUpdater().start()
  } catch (error) {
    log.error('Error setting up auto-updater:', error)
  }
  scheduleToolInstall()
}
