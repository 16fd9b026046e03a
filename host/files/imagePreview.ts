import { stat } from 'node:fs/promises'
import { extname } from 'node:path'
import type { LocalPreview } from '../../bridge/records/files'
import { expandHomePath, isPath } from './homePath'
import { readRegularFile } from './readRegularFile'

const sizeLimit = 12 * 1024 * 1024

const imageTypes: Record<string, string> = {
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.gif': 'image/gif',
  '.webp': 'image/webp',
  '.bmp': 'image/bmp',
}

export async function previewImage(given: string): Promise<LocalPreview> {
  if (!isPath(given)) return { ok: false, error: 'missing' }
  const path = expandHomePath(given.trim())
  const type = imageTypes[extname(path).toLowerCase()]
  if (!type) return { ok: false, error: 'unsupported' }
  try {
    const status = await stat(path)
    if (!status.isFile()) return { ok: false, error: 'missing' }
    if (status.size > sizeLimit) return { ok: false, error: 'too-large', size: status.size }
    const bytes = await readRegularFile(path)
    return {
      ok: true,
      dataUrl: `data:${type};base64,${bytes.toString('base64')}`,
      size: bytes.length,
    }
  } catch {
    return { ok: false, error: 'missing' }
  }
}
