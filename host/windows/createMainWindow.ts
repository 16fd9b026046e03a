import { BrowserWindow } from 'electron'
import { whileOpening } from '../app/lastWindow'
import { appState } from '../app/state'
import { backendLeases } from '../backend/backends'
import { bindWindow, unbindWindow } from '../files/hintsFile'
import { listRecentDirs } from '../files/recentDirs'
import { log } from '../log'
import { loadSettings } from '../settings/settings'
import { findResource } from '../system/resources'
import { watchChatWindow } from './chatWindowEvents'
import { rendererEntryUrl } from './entryPage'
import { sendWhenReady } from './pageMessages'
import { openLinksOutside, pagePreferences } from './pageWindow'
import { registerChatWindow } from './registry'
import { startUrl } from './startUrl'
import { leaseWindowBackend } from './windowBackend'
import { chatWindowConfig, setWindowConfig } from './windowConfig'
import { rememberBounds, rememberedBounds } from './windowState'

export interface CreateWindowOptions {
  /** A first prompt, handed to the page once it is ready. */
  initialMessage?: string
  /** The page shows that prompt without sending it. */
  initialMessageNoAutoSubmit?: boolean
  /** The folder to work in; without it the one worked in last. */
  dir?: string
  resumeSessionId?: string
  viewType?: string
  /** The configuration that a recipe link carries. */
  recipeDeeplink?: string
  recipeId?: string
  scheduledJobId?: string
  recipeParameters?: Record<string, string>
}

/**
 * Opens a chat window on a backend of its own. Answers null when there is to be none: the user
 * has seen why, or the application is leaving.
 */
export const createMainWindow = (
  options: CreateWindowOptions = {},
): Promise<BrowserWindow | null> =>
  whileOpening(async () => {
    const dir = options.dir?.trim() ? options.dir : (await listRecentDirs())[0]
    return openChatWindow({ ...options, dir })
  })

async function openChatWindow(options: CreateWindowOptions): Promise<BrowserWindow | null> {
  const backend = await leaseWindowBackend(options.dir)
  if (!backend) return null
  if (appState.quitting) {
    await backendLeases.cleanupLease(backend.lease)
    return null
  }

  let window: BrowserWindow
  try {
    window = newChatWindow()
  } catch (error) {
    await backendLeases.cleanupLease(backend.lease)
    throw error
  }
  const { id, webContents } = window
  backendLeases.attachWindow(id, backend.lease)
  window.once('closed', () => backendLeases.releaseWindow(id))
  await bindWindow(id, backend.workingDir)
  if (window.isDestroyed()) {
    unbindWindow(id)
    return null
  }
  window.once('closed', () => unbindWindow(id))

  setWindowConfig(window, chatWindowConfig(options, backend))
  registerChatWindow(window)
  watchChatWindow(window)
  rememberBounds(window)
  webContents.session.setSpellCheckerLanguages(['en-US', 'en-GB'])
  openLinksOutside(window)
  window.once('ready-to-show', () => window.show())

  const { initialMessage, initialMessageNoAutoSubmit: noAutoSubmit = false } = options
  if (initialMessage) {
    sendWhenReady(window, 'set-initial-message', initialMessage, { noAutoSubmit })
  }
  const url = startUrl(rendererEntryUrl(), options)
  log.info('Opening URL: ', url)
  window.loadURL(url).catch((error: unknown) => log.error('The page did not load:', error))
  return window
}

function newChatWindow(): BrowserWindow {
  return new BrowserWindow({
    ...rememberedBounds(),
    icon: findResource('images', 'icon-512.png'),
    show: false,
    minWidth: 1024,
    minHeight: 620,
    ...(process.platform === 'darwin' && {
      frame: false,
      titleBarStyle: 'hidden',
      trafficLightPosition: { x: 20, y: 16 },
      vibrancy: 'window',
    }),
    webPreferences: {
      ...pagePreferences(),
      spellcheck: loadSettings().spellcheckEnabled,
      backgroundThrottling: false,
    },
  })
}
