import { setTimeout as delay } from 'node:timers/promises'
import { app, BrowserWindow, type Rectangle } from 'electron'
import { log } from '../log'
import { overlayPage } from './overlayPage'

const patienceMs = 120_000

/** Lets the user drag a rectangle on a display; null when they don't want to. */
export async function selectRegion(display: Rectangle): Promise<Rectangle | null> {
  const hadDockIcon = app.dock?.isVisible()
  const overlay = new BrowserWindow({
    ...display,
    show: false,
    frame: false,
    transparent: true,
    hasShadow: false,
    // Or macOS keeps it below its menu bar.
    enableLargerThanScreen: true,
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
    const region: Rectangle | null = await Promise.race([
      overlay.webContents.executeJavaScript('selection'),
      closed,
      delay(patienceMs, null, { signal: giveUp.signal }),
    ])
    return region && countedFrom(display, overlay.getBounds(), region)
  } finally {
    giveUp.abort()
    if (!overlay.isDestroyed()) overlay.destroy()
    // For a window above full-screen ones the runtime makes macOS take the dock icon away.
    if (hadDockIcon) await app.dock?.show()
  }
}

/**
 * Some desktops keep every window off their panels, so the overlay may stand lower than asked. A
 * place outside the display only means that the desktop doesn't tell.
 */
function countedFrom(display: Rectangle, overlay: Rectangle, region: Rectangle): Rectangle {
  const left = overlay.x - display.x
  const top = overlay.y - display.y
  const isThere = left >= 0 && left < display.width && top >= 0 && top < display.height
  return isThere ? { ...region, x: region.x + left, y: region.y + top } : region
}
