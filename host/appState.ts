import type { Tray } from 'electron'

/** State shared by the whole host process. */
export const appState: {
  /** Once true, a closed window is really closed instead of hidden. */
  quitting: boolean
  tray: Tray | undefined
} = { quitting: false, tray: undefined }
