import { stat } from 'node:fs/promises'
import { basename, dirname, isAbsolute } from 'node:path'
import { app } from 'electron'
import type { BackgroundLogRequest, BackgroundLogTail } from '../../bridge/records/files'
import { requireDrive } from './checkFolder'
import { decodeOutput, systemEncoding } from './decodeOutput'
import { expandHomePath } from './homePath'
import { withFile } from './withFile'

const windowSize = 65_536

/** Returns the last lines of a background command's log. */
export async function tailBackgroundLog(request: BackgroundLogRequest): Promise<BackgroundLogTail> {
  const named = String(request.path ?? '').trim()
  const path = named.startsWith('~/') ? expandHomePath(named) : named
  if (!isAbsolute(path)) return { ok: false, reason: 'rejected' }

  // Outside the backend's own log folder, only a log file that the command names may be read.
  if (basename(dirname(path)) !== 'background_logs') {
    if (!request.command?.includes(named)) return { ok: false, reason: 'rejected' }
    if (!/\.(log|txt|out)$/i.test(path)) return { ok: false, reason: 'unsupported' }
  }
  try {
    await requireDrive(dirname(path))
    if (!(await stat(path)).isFile()) return { ok: false, reason: 'not-a-file' }
    const { bytes, size } = await readEnd(path)
    const lines = decodeOutput(bytes, systemEncoding(app.getLocale()))
    const truncated = size > windowSize
    // The first line may have been cut off, even within a character.
    if (truncated && lines.length > 1) lines.shift()
    const count = Math.min(Math.max(Math.trunc(Number(request.lines)) || 8, 1), 200)
    return { ok: true, lines: lines.filter(Boolean).slice(-count), size, truncated }
  } catch {
    return { ok: false, reason: 'missing' }
  }
}

const readEnd = (path: string) =>
  withFile(path, 'r', async (file) => {
    const { size } = await file.stat()
    const start = Math.max(0, size - windowSize)
    const { buffer, bytesRead } = await file.read(Buffer.alloc(size - start), { position: start })
    return { bytes: buffer.subarray(0, bytesRead), size }
  })
