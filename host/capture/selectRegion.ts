import { setTimeout as delay } from 'node:timers/promises'
import { app, BrowserWindow, type NativeImage, type Rectangle, type Size } from 'electron'
import { log } from '../log'
import { applyBoundsAgain } from '../windows/windowBounds'
import { overlayPage } from './overlayPage'

const timeoutMs = 120_000

interface Selection {
  region: Rectangle
  /** Size of the area in which the region was selected. */
  area: Size
}

/** Lets the user drag a rectangle on a display, or in a picture if given; null when cancelled. */
export async function selectRegion(
  display: Rectangle,
  picture?: NativeImage,
): Promise<Selection | null> {
  const hadDockIcon = app.dock?.isVisible()
  const overlay = new BrowserWindow({
    ...display,
    show: false,
    frame: false,
    transparent: true,
    hasShadow: false,
    // Otherwise macOS keeps the window below its menu bar.
    enableLargerThanScreen: true,
    // Some desktops refuse full screen to windows that can't be resized.
    resizable: picture !== undefined,
    movable: false,
    minimizable: false,
    maximizable: false,
    fullscreenable: picture !== undefined,
    skipTaskbar: true,
    webPreferences: { backgroundThrottling: false },
  })
  const giveUp = new AbortController()
  const closed = new Promise<null>((resolve) => overlay.once('closed', () => resolve(null)))
  try {
    applyBoundsAgain(overlay, display)
    overlay.setAlwaysOnTop(true, 'screen-saver')
    overlay.setVisibleOnAllWorkspaces(true, { visibleOnFullScreen: true })
    await overlay.loadURL(overlayPage).catch((error: unknown) => {
      log.error(`screen capture overlay failed to load: ${error}`)
      throw error
    })
    if (picture) {
      overlay.setFullScreen(true)
      await overlay.webContents.executeJavaScript(`showPicture('${picture.toDataURL()}')`)
    }
    overlay.show()
    overlay.focus()
    const region: Rectangle | null = await Promise.race([
      overlay.webContents.executeJavaScript('selection'),
      closed,
      delay(timeoutMs, null, { signal: giveUp.signal }),
    ])
    if (!region) return null
    return picture
      ? { region, area: overlay.getBounds() }
      : { region: toDisplay(display, overlay.getBounds(), region), area: display }
  } finally {
    giveUp.abort()
    if (!overlay.isDestroyed()) overlay.destroy()
    // Showing a window above full-screen ones makes macOS hide the dock icon.
    if (hadDockIcon) await app.dock?.show()
  }
}

/**
 * Converts the region from overlay to display coordinates. Some desktops keep windows off their
 * panels, which moves the overlay. A position outside the display is unreliable and ignored.
 */
function toDisplay(display: Rectangle, overlay: Rectangle, region: Rectangle): Rectangle {
  const left = overlay.x - display.x
  const top = overlay.y - display.y
  const isThere = left >= 0 && left < display.width && top >= 0 && top < display.height
  return isThere ? { ...region, x: region.x + left, y: region.y + top } : region
}
