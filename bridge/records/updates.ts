export interface UpdateState {
  /** Absent until a check has succeeded. */
  updateAvailable?: boolean
  latestVersion?: string
  downloadStatus?: string
  downloadProgress?: number
}

export interface UpdaterEvent {
  event:
    | 'update-available'
    | 'update-not-available'
    | 'update-downloaded'
    | 'download-progress'
    | 'error'
  data?: unknown
}

export interface CliCommandStatus {
  state: 'flatpak' | 'dev' | 'installed' | 'not-installed'
  alias?: string
  target?: string
  source?: string
  version?: string
  latestVersion?: string
  conflict?: string
}

export type CliInstallResult = { ok: true; target: string } | { ok: false; error: string }
