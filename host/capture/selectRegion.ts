import { setTimeout as delay } from 'node:timers/promises'
import { BrowserWindow, type Rectangle } from 'electron'
import { log } from '../log'
import { overlayPage } from './overlayPage'

const patienceMs = 120_000

/** Lets the user drag a rectangle on a display; null when they don't want to. */
export async function selectRegion(display: Rectangle): Promise<Rectangle | null> {
  const overlay = new BrowserWindow({
    ...display,
    show: false,
    frame: false,
    transparent: true,
    hasShadow: false,
    resizable: false,
    movable: false,
    minimizable: false,
    maximizable: false,
    fullscreenable: false,
    skipTaskbar: true,
    webPreferences: { backgroundThrottling: false },
  })
  const giveUp = new AbortController()
  const closed = new Promise<null>((resolve) => overlay.once('closed', () => resolve(null)))
  try {
    overlay.setAlwaysOnTop(true, 'screen-saver')
    overlay.setVisibleOnAllWorkspaces(true, { visibleOnFullScreen: true })
    await overlay.loadURL(overlayPage).catch((error: unknown) => {
      log.error(`screen capture overlay failed to load: ${error}`)
      throw error
    })
    overlay.show()
    overlay.focus()
    return await Promise.race([
      overlay.webContents.executeJavaScript('selection'),
      closed,
      delay(patienceMs, null, { signal: giveUp.signal }),
    ])
  } finally {
    giveUp.abort()
    if (!overlay.isDestroyed()) overlay.destroy()
  }
}
