import { join } from 'node:path'
import { pathToFileURL } from 'node:url'

/** The address of the page's entry document, which is installed beside the host program. */
export const rendererEntryUrl = (): string =>
  pathToFileURL(join(__dirname, '..', 'page', 'index.html')).href

/** Whether an address shows the application's page, on whatever route. */
export function isApplicationPage(address: string, entry = rendererEntryUrl()): boolean {
  if (!URL.canParse(address)) return false
  const shown = new URL(address)
  const { protocol, host, pathname } = new URL(entry)
  return shown.protocol === protocol && shown.host === host && shown.pathname === pathname
}
