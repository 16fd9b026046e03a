/*
 * Runs `selectRegion` on a fake Electron whose page reports the same drag each time. What varies
 * is the overlay's position, so the cases test the conversion to display coordinates and the
 * return of the dock icon.
 */
import { app } from 'electron'
import { expect, test, vi } from 'vitest'
import { selectRegion } from './selectRegion'

/**
 * Hoisted because `vi.mock` is moved above the imports, where an ordinary constant wouldn't be set
 * yet.
 */
const overlay = vi.hoisted(() => ({ x: 0, y: 0, width: 1920, height: 1080 }))

/** Simulates macOS, where showing a window above full-screen ones hides the dock icon. */
vi.mock('electron', () => {
  let hasDockIcon = true
  const dock = {
    isVisible: () => hasDockIcon,
    show: async () => {
      hasDockIcon = true
    },
  }
  return {
    app: { dock },
    BrowserWindow: class {
      webContents = {
        executeJavaScript: async () => ({ x: 10, y: 20, width: 100, height: 50 }),
      }
      setVisibleOnAllWorkspaces = () => {
        hasDockIcon = false
      }
      getBounds = () => overlay
      setBounds = () => {}
      loadURL = async () => {}
      isDestroyed = () => false
      once = () => {}
      setAlwaysOnTop = () => {}
      show = () => {}
      focus = () => {}
      destroy = () => {}
    },
  }
})

// Below a panel the overlay sits 32 lower, so y becomes 20 + 32 = 52. In the last case it would be
// 1920 left of the display, so its position is ignored.
test.each([
  ['where it was asked to', { x: 1920, y: 0 }, { x: 10, y: 20 }],
  ['below a panel', { x: 1920, y: 32 }, { x: 10, y: 52 }],
  ['at an unknown position', { x: 0, y: 0 }, { x: 10, y: 20 }],
])(
  'a region is relative to its display when the overlay appears %s',
  async (_case, place, expected) => {
    Object.assign(overlay, place)
    const selected = await selectRegion({ x: 1920, y: 0, width: 1920, height: 1080 })
    expect(selected?.region).toEqual({ ...expected, width: 100, height: 50 })
    expect(app.dock?.isVisible()).toBe(true)
  },
)
