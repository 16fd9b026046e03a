import { execFile } from 'node:child_process'
import { chmod, mkdir, rename, rm, stat } from 'node:fs/promises'
import { basename, dirname, join } from 'node:path'
import { promisify } from 'node:util'
import { downloadFile } from '../downloadFile'
import { fetchReleaseManifest, type ReleasedFile, type ReleaseManifest } from '../releaseManifest'
import type { ToolPlaces } from './places'

type Computer = Pick<ToolPlaces, 'platform' | 'arch'>

/** Finds the tool's download for this computer. On Windows it only comes with the application. */
export function releasedTool(
  manifest: ReleaseManifest | undefined,
  { platform, arch }: Computer,
): ReleasedFile | undefined {
  if (platform === 'linux') return arch === 'x64' ? manifest?.cli?.linuxX64 : undefined
  if (platform !== 'darwin') return undefined
  return arch === 'arm64' ? manifest?.cli?.macArm : manifest?.cli?.macIntel
}

/** Downloads the newest released tool and returns its path. */
export async function downloadTool(places: ToolPlaces): Promise<string> {
  const released = releasedTool(await fetchReleaseManifest(), places)
  if (!released?.url) throw new Error('No CLI download available for this platform yet.')

  const { url, sha256 } = released
  const folder = dirname(places.ownCopy)
  const archive = join(folder, 'download.tar.gz')
  const unpacked = join(folder, 'extract')
  try {
    await rm(unpacked, { recursive: true, force: true })
    await mkdir(unpacked, { recursive: true })
    await downloadFile({ address: url, file: archive, sha256, what: url })
    await promisify(execFile)('tar', ['-xf', archive, '-C', unpacked])
    const tool = join(unpacked, basename(places.ownCopy))
    const isFile = (await stat(tool).catch(() => undefined))?.isFile()
    if (!isFile) throw new Error('CLI archive did not contain a qem binary.')
    await chmod(tool, 0o755)
    await rename(tool, places.ownCopy)
    return places.ownCopy
  } finally {
    await rm(archive, { force: true })
    await rm(unpacked, { recursive: true, force: true })
  }
}
