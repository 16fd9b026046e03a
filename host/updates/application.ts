import { join, sep } from 'node:path'
import { app } from 'electron'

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
  updatesFolder: string
}

export const runningApplication = (): RunningApplication => ({
  version: app.getVersion(),
  packaged: app.isPackaged,
  platform: process.platform,
  arch: process.arch,
  processId: process.pid,
  program: process.execPath,
  appImage: ownAppImage(process.env, process.execPath),
  updatesFolder: join(app.getPath('userData'), 'updates'),
})

/**
 * The AppImage that a program runs from. The variables alone don't tell: an application inherits
 * them when the terminal it is started in came from another AppImage.
 */
export function ownAppImage(
  { APPIMAGE, APPDIR }: Record<string, string | undefined>,
  program: string,
): string | undefined {
  return APPIMAGE && APPDIR && program.startsWith(APPDIR + sep) ? APPIMAGE : undefined
}
