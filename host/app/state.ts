import type { Tray } from 'electron'

/** What the whole host process knows about its own life. */
export const appState: {
  /** Set once the application is quitting: from then on a closing window really closes. */
  quitting: boolean
  tray: Tray | undefined
} = { quitting: false, tray: undefined }
