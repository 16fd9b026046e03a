import { join } from 'node:path'
import {
  BrowserWindow,
  type BrowserWindowConstructorOptions,
  nativeTheme,
  type WebPreferences,
} from 'electron'
import type { WindowConfig } from '../../bridge/windowConfig'
import { log } from '../log'
import { appLocale } from '../settings/appLocale'
import { windowPartition } from './browsingSessions'
import { isApplicationPage, rendererEntryUrl } from './entryPage'
import { openExternalLink } from './openExternalLink'
import { keepOnScreen } from './windowBounds'
import { setWindowConfig } from './windowConfig'

/** Preferences of every window that shows the application's page. */
export const pagePreferences = (): WebPreferences => ({
  preload: join(__dirname, 'preload.cjs'),
  partition: windowPartition,
})

/**
 * What a window shows before its page is drawn, and at its edges while it grows. On macOS most windows
 * are translucent instead.
 */
export const pageBackground = (): Pick<BrowserWindowConstructorOptions, 'backgroundColor'> =>
  process.platform === 'darwin'
    ? {}
    : { backgroundColor: nativeTheme.shouldUseDarkColors ? '#22252a' : '#ffffff' }

/** Creates a window for one page, such as the quick launcher. Chat windows are made elsewhere. */
export function newPageWindow(
  config: WindowConfig,
  options: BrowserWindowConstructorOptions,
): BrowserWindow {
  const window = new BrowserWindow({
    ...pageBackground(),
    ...options,
    webPreferences: pagePreferences(),
  })
  keepOnScreen(window)
  setWindowConfig(window, config)
  openLinksOutside(window)
  keepFocusOffMenuBar(window)
  // All pages share one HTML document, whose title would replace the window's.
  window.on('page-title-updated', (event) => event.preventDefault())
  return window
}

/**
 * Opens all links in external programs. Pages can neither open windows nor navigate away from the
 * application.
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

/** Lets Shift+Alt switch the keyboard layout without moving the focus to the menu bar. */
export function keepFocusOffMenuBar({ webContents }: BrowserWindow): void {
  webContents.on('before-input-event', (event, { key, shift }) => {
    if (key === 'Alt' && shift) event.preventDefault()
  })
}

/** Address of a route in the application's page. Undefined parameters are left out. */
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
