import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { app } from 'electron'

/**
 * The address of the page's entry document, which is installed beside the host program. A
 * development start serves it from the sources instead.
 */
export const rendererEntryUrl = (): string =>
  (!app.isPackaged && process.env.QEM_PAGE) ||
  pathToFileURL(join(__dirname, '..', 'page', 'index.html')).href

/** Whether an address shows the application's page, on whatever route. */
export function isApplicationPage(address: string, entry = rendererEntryUrl()): boolean {
  if (!URL.canParse(address)) return false
  const shown = new URL(address)
  const { protocol, host, pathname } = new URL(entry)
  const isSameFile = withUpperCaseDrive(shown.pathname) === withUpperCaseDrive(pathname)
  return shown.protocol === protocol && shown.host === host && isSameFile
}

/** Node writes a drive's letter as the user typed it, Chromium always in upper case. */
const withUpperCaseDrive = (path: string): string =>
  path.replace(/^\/[a-z]:/, (drive) => drive.toUpperCase())
