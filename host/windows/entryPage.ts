import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { app } from 'electron'

/**
 * Address of the page's HTML document, which is installed beside the host's bundle. QEM_PAGE
 * overrides it in development.
 */
export const rendererEntryUrl = (): string =>
  (!app.isPackaged && process.env.QEM_PAGE) ||
  pathToFileURL(join(__dirname, '..', 'page', 'index.html')).href

/** Whether an address belongs to the application's page, on any route. */
export function isApplicationPage(address: string, entry = rendererEntryUrl()): boolean {
  if (!URL.canParse(address)) return false
  const shown = new URL(address)
  const { protocol, host, pathname } = new URL(entry)
  const isSameFile = withUpperCaseDrive(shown.pathname) === withUpperCaseDrive(pathname)
  return shown.protocol === protocol && shown.host === host && isSameFile
}

/** Node keeps the letter case of a Windows drive, Chromium always uses upper case. */
const withUpperCaseDrive = (path: string): string =>
  path.replace(/^\/[a-z]:/, (drive) => drive.toUpperCase())
