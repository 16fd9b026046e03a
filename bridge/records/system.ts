import type { ThemeId } from '../settings'

export type SoundKind = 'notify' | 'message' | 'task-complete' | 'presence'

export interface NotificationRequest {
  title: string
  body: string
  sessionId?: string
  /** Sound to play where the system shows notifications silently. */
  sound?: SoundKind
}

export interface ThemeChange {
  mode: 'light' | 'dark'
  useSystemTheme: boolean
  theme: ThemeId
}

/** Options with which a page opens a chat window. */
export interface ChatWindowRequest {
  query?: string
  dir?: string
  resumeSessionId?: string
  viewType?: string
  recipeId?: string
}

export interface AppWindowRequest {
  name: string
  uri?: string
  mcpServers?: string[]
  width?: number
  height?: number
  resizable?: boolean
  description?: string | null
}

export type ScreenCapture =
  | { ok: true; dataUrl: string }
  | { ok: false; error: 'permission' | 'cancelled' | 'portal' | 'failed'; message?: string }

/** Policy for a link that opens without a click: ask the user, or refuse. */
export type UnaskedLink = 'ask' | 'refuse'

export type ExternalLinkResult = 'opened' | 'cancelled' | 'blocked'
