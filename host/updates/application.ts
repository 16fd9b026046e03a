import { join } from 'node:path'
import { app } from 'electron'
import { isReadOnlyBundle } from '../system/macBundle'
import { ownAppImage } from '../system/startProgram'

/** The running application as updates see it. */
export interface RunningApplication {
  version: string
  packaged: boolean
  platform: NodeJS.Platform
  arch: string
  processId: number
  program: string
  /** The one file that the application was started from, where it is an AppImage. */
  appImage?: string
  /** A macOS application that can't be replaced where it lies, as on its disk image. */
  isReadOnly: boolean
  updatesFolder: string
}

export const runningApplication = (): RunningApplication => ({
  version: app.getVersion(),
  packaged: app.isPackaged,
  platform: process.platform,
  arch: process.arch,
  processId: process.pid,
  program: process.execPath,
  appImage: ownAppImage(),
  isReadOnly: isReadOnlyBundle(),
  updatesFolder: join(app.getPath('userData'), 'updates'),
})
