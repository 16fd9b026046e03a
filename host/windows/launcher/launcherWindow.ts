import { type BrowserWindow, screen } from 'electron'
import { log } from '../../log'
import { newPageWindow, pageUrl } from '../pageWindow'
import { baseWindowConfig } from '../windowConfig'

const size = { width: 600, height: 80 }

let launcher: BrowserWindow | undefined

/** Opens a small window for a question, above all others. It closes when it loses the focus. */
export function openQuickLauncher(): void {
  if (launcher) {
    launcher.focus()
    return
  }
  const { workArea } = screen.getPrimaryDisplay()
  const window = newPageWindow(baseWindowConfig(), {
    ...size,
    x: workArea.x + Math.round(workArea.width / 2 - size.width / 2),
    y: workArea.y + Math.round(workArea.height / 3 - size.height / 2),
    frame: false,
    resizable: false,
    minimizable: false,
    maximizable: false,
    fullscreenable: false,
    alwaysOnTop: true,
    skipTaskbar: true,
    hasShadow: true,
    ...(process.platform === 'darwin' && {
      // Panels appear above the full-screen windows of other applications too.
      type: 'panel',
      transparent: true,
      vibrancy: 'window',
    }),
  })
  launcher = window
  window.once('closed', () => {
    launcher = undefined
  })
  window.once('blur', () => window.destroy())
  window.webContents.on('before-input-event', (event, { type, key, isComposing }) => {
    // While an input method is composing, Escape only cancels its suggestion.
    if (type !== 'keyDown' || key !== 'Escape' || isComposing) return
    event.preventDefault()
    window.destroy()
  })
  window
    .loadURL(pageUrl('/launcher'))
    .catch((error: unknown) => log.error('The quick launcher did not load:', error))
}
