import { join } from 'node:path'
import { BrowserWindow, type BrowserWindowConstructorOptions, type WebPreferences } from 'electron'
import type { WindowConfig } from '../../bridge/windowConfig'
import { log } from '../log'
import { appLocale } from '../settings/settings'
import { isApplicationPage, rendererEntryUrl } from './entryPage'
import { openExternalLink } from './externalLinks'
import { windowPartition } from './sessions'
import { setWindowConfig } from './windowConfig'

/** What every window needs that shows the application's page. */
export const pagePreferences = (): WebPreferences => ({
  preload: join(__dirname, 'preload.cjs'),
  partition: windowPartition,
})

/** A window for one page of the application, such as the quick launcher; chats have their own. */
export function newPageWindow(
  config: WindowConfig,
  options: BrowserWindowConstructorOptions,
): BrowserWindow {
  const window = new BrowserWindow({ ...options, webPreferences: pagePreferences() })
  setWindowConfig(window, config)
  openLinksOutside(window)
  // A window keeps the title it was opened with: all pages share one document.
  window.on('page-title-updated', (event) => event.preventDefault())
  return window
}

/**
 * Pages open no windows by themselves, and no link replaces the application: where a link leads
 * is for the programs of the user.
 */
export function openLinksOutside(window: BrowserWindow): void {
  const openOutside = (url: string) => {
    openExternalLink(url, window, appLocale()).catch((error: unknown) => {
      log.error('Failed to open external URL:', error)
    })
  }
  window.webContents.setWindowOpenHandler(({ url }) => {
    openOutside(url)
    return { action: 'deny' }
  })
  window.webContents.on('will-navigate', (event) => {
    if (isApplicationPage(event.url)) return
    event.preventDefault()
    openOutside(event.url)
  })
}

/** The address of the application's page on a route; a parameter without a value is left out. */
export function pageUrl(
  route: string,
  parameters: Record<string, string | undefined> = {},
): string {
  const given = Object.entries(parameters).filter(
    (parameter): parameter is [string, string] => parameter[1] !== undefined,
  )
  const query = new URLSearchParams(given)
  return `${rendererEntryUrl()}#${route}${query.size > 0 ? `?${query}` : ''}`
}
