import { decodePart } from '../webAddress'
import type { ReleaseManifest } from './releaseManifest'

/** Download of a release for one platform and architecture. */
export interface ReleaseBuild {
  version?: string
  address: string
  fileName: string
  sha256?: string | null
}

export function releaseBuild(
  manifest: ReleaseManifest | undefined,
  { platform, arch }: { platform: NodeJS.Platform; arch: string },
): ReleaseBuild | undefined {
  const released = {
    darwin: arch === 'arm64' ? manifest?.macArm : manifest?.macIntel,
    win32: manifest?.windowsX64,
    linux: arch === 'x64' ? manifest?.ubuntuX64 : undefined,
  }[platform as string]
  const fileName = released && fileNameOf(released.url)
  if (!fileName) return undefined
  const version = manifest?.version ?? fileName.match(/\d+\.\d+\.\d+/)?.[0]
  return { version, address: released.url, fileName, sha256: released.sha256 }
}

/** Last part of an address as a file name. Undefined for "." and "..", which are folders. */
function fileNameOf(address: string): string | undefined {
  const path = URL.canParse(address) ? new URL(address).pathname : address
  const last = path.split('/').at(-1) ?? ''
  const name = decodePart(last).split(/[\\/]/).at(-1)
  return name === '.' || name === '..' ? undefined : name
}
