import { app } from 'electron'
import { broadcast } from '../bridge'
import type { StepResult } from './buildDownload'
import { Installer } from './install/installer'
import { showNotice } from './notices'
import { runningApplication } from './runningApplication'
import { Updater } from './updater'

let updater: Updater | undefined
let installer: Installer | undefined

/** Creates the shared updater on first use. */
export function getUpdater(): Updater {
  updater ??= new Updater(runningApplication(), {
    tell: (event, data) => broadcast('updater-event', { event, data }),
    notify: showNotice,
  })
  return updater
}

function getInstaller(): Installer {
  installer ??= new Installer(getUpdater())
  return installer
}

export async function installAndQuit(): Promise<StepResult> {
  const result = await getInstaller().install()
  if (result.success) app.quit()
  return result
}

/** Runs while the application quits. True if the new version will start by itself. */
export const applyUpdateOnQuit = (): Promise<boolean> => getInstaller().installOnQuit()
