import { join } from 'node:path'
import { app } from 'electron'
import { isReadOnlyBundle } from '../system/macBundle'
import { ownAppImage } from '../system/startProgram'

/** Facts about the running application that decide how it is updated. */
export interface RunningApplication {
  version: string
  packaged: boolean
  platform: NodeJS.Platform
  arch: string
  processId: number
  program: string
  /** Path of the AppImage that the application runs from, if any. */
  appImage?: string
  /** True for a macOS application that can't be replaced in place, such as on a disk image. */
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
