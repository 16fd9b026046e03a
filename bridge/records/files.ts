export interface OkOrError {
  ok: boolean
  error?: string
}

export interface SuccessOrError {
  success: boolean
  error?: string
}

export interface OpenDialogResult {
  canceled: boolean
  filePaths: string[]
}

export interface SaveDialogOptions {
  title?: string
  defaultPath?: string
  buttonLabel?: string
  filters?: { name: string; extensions: string[] }[]
}

export interface SaveDialogResult {
  canceled: boolean
  filePath?: string
}

export interface MessageBoxOptions {
  type?: 'none' | 'info' | 'error' | 'question' | 'warning'
  title?: string
  message: string
  detail?: string
  buttons?: string[]
  defaultId?: number
  cancelId?: number
}

export interface MessageBoxResult {
  response: number
}

/** A file the user picked, with its text; `error` tells why the text is empty. */
export interface PickedFile {
  filePath: string
  contents: string
  error?: string
}

export interface ReadFileResult {
  file: string
  filePath: string
  error: string | null
  found: boolean
}

export type DiskSpace = { ok: true; freeBytes: number; totalBytes: number } | { ok: false }

export interface BackgroundLogRequest {
  path: string
  command?: string
  lines?: number
}

export type BackgroundLogTail =
  | { ok: true; lines: string[]; size: number; truncated: boolean }
  | { ok: false; reason: 'rejected' | 'unsupported' | 'not-a-file' | 'missing' }

export interface ExportFileRequest {
  extension?: string
  fileName?: string
  content: string
}

export interface ExportPdfRequest {
  html: string
  fileName?: string
  margins?: { top: number; bottom: number; left: number; right: number }
}

export type ExportResult =
  { success: true; filePath: string } | { success: false; canceled?: true; error?: string }

export type Failure = { ok: false; error: string }

export type SavedFile = { ok: true; path: string; size: number; name: string } | Failure

export type SaveStarted = { ok: true; token: string; path: string; name: string } | Failure

export type SaveProgress = { ok: true; size: number } | Failure

export type LocalPreview =
  | { ok: true; dataUrl: string; size: number }
  | { ok: false; error: 'missing' | 'unsupported' | 'too-large'; size?: number }

export interface MemoryEntry {
  tags: string[]
  data: string
}

export interface MemoryCategory {
  name: string
  entries: MemoryEntry[]
  /** Total length of all entries' texts. */
  chars: number
  isGlobal: boolean
}

export interface MemoryList {
  global: MemoryCategory[]
  local: MemoryCategory[]
  localDir: string
  error?: 'no-memory-dir'
}

/** Names a memory category, either in the user's own memory or in that of a working folder. */
export interface MemoryCategoryRef {
  isGlobal: boolean
  workingDir: string
  category: string
}

/** A category with the entries that the user saw, so that the host notices changes made since. */
export interface SeenMemoryCategory extends MemoryCategoryRef {
  /** Texts of the entries on screen. */
  seen: string[]
}

export interface MemoryEntryRef extends MemoryCategoryRef {
  index: number
  /** The entry's text on screen: by now the index may point to another entry. */
  seen: string
}

export interface MemorySave extends MemoryEntryRef {
  data: string
  tags?: string[]
}

export interface MemoryPromote extends MemoryEntryRef {
  target: string
}
