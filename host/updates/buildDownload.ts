import { mkdirSync, readdirSync, rmSync } from 'node:fs'
import { mkdir, stat } from 'node:fs/promises'
import { basename, join } from 'node:path'
import type { UpdaterEvent } from '../../bridge/records/updates'
import { errorText } from '../errors'
import { log } from '../log'
import { hasChecksum } from './checksum'
import { downloadFile, partOf } from './downloadFile'
import type { ReleaseBuild } from './releaseBuild'
import { updateState } from './updateState'

export type TellPages = (event: UpdaterEvent['event'], data?: unknown) => void
export type StepResult = { success: boolean; error: string | null }

const progressMs = 400

/** Downloads one build at a time and keeps it in the updates folder until it is installed. */
export class BuildDownload {
  /** The downloaded build, ready to be installed. */
  ready: { version?: string; file: string } | undefined
  private running: Promise<StepResult> | undefined

  constructor(
    private readonly folder: string,
    private readonly tell: TellPages,
    private readonly onReady: (version?: string) => void,
  ) {}

  get isRunning(): boolean {
    return this.running !== undefined
  }

  /** Removes partial files of downloads that were interrupted when the application exited. */
  removeLeftovers(): void {
    if (!this.running) this.removeFiles((name) => name.endsWith(partOf('')))
  }

  /** Calls during a running download wait for that one. */
  fetch(build: ReleaseBuild | undefined): Promise<StepResult> {
    this.running ??= this.download(build).finally(() => {
      this.running = undefined
    })
    return this.running
  }

  /** Uses the build if it has already been downloaded. False when it has not. */
  async takeFromDisk(build: ReleaseBuild): Promise<boolean> {
    const file = join(this.folder, build.fileName)
    const { size = 0 } = await stat(file).catch(() => ({ size: 0 }))
    if (size === 0) return false
    if (this.ready?.file === file) {
      if (this.ready.version !== build.version) return false
    } else if (!(await isBuild(file, build))) return false
    this.setReady(file, build.version)
    return true
  }

  /** Deletes the downloaded build and everything that earlier installs left behind. */
  discard(): void {
    if (this.running) return
    this.ready = undefined
    updateState.change({ downloadStatus: 'idle', downloadProgress: 0 })
    this.removeFiles(() => true)
  }

  private async download(build: ReleaseBuild | undefined): Promise<StepResult> {
    if (!build) return { success: false, error: 'No download available for this platform' }
    const { version, address, fileName, sha256 } = build
    try {
      await mkdir(this.folder, { recursive: true })
      if (await this.takeFromDisk(build)) return { success: true, error: null }

      this.ready = undefined
      updateState.change({ downloadStatus: 'downloading', downloadProgress: 0 })
      log.info(`Downloading update ${version} from ${address}`)
      const file = join(this.folder, fileName)
      const onProgress = this.progressReporter()
      await downloadFile({ address, file, sha256, what: 'update', onProgress })
      log.info(`Update ${version} downloaded to ${file}`)
      this.setReady(file, version)
      return { success: true, error: null }
    } catch (error) {
      this.ready = undefined
      updateState.change({ downloadStatus: 'idle', downloadProgress: 0 })
      const text = errorText(error) || 'Failed to download update'
      log.error(`Update download failed: ${text}`)
      this.tell('error', text)
      return { success: false, error: text }
    }
  }

  private progressReporter(): (transferred: number, total: number) => void {
    let reported = 0
    return (transferred, total) => {
      const percent = total > 0 ? Math.floor((transferred / total) * 100) : 0
      if (Date.now() - reported <= progressMs && percent < 100) return
      reported = Date.now()
      updateState.change({ downloadProgress: percent })
      this.tell('download-progress', { percent, transferred, total })
    }
  }

  private setReady(file: string, version?: string): void {
    this.ready = { version, file }
    updateState.change({ downloadStatus: 'downloaded', downloadProgress: 100 })
    this.removeFiles((name) => name !== basename(file))
    this.onReady(version)
  }

  /** Synchronous, because a page may start a new download at any moment. */
  private removeFiles(isStale: (name: string) => boolean): void {
    try {
      mkdirSync(this.folder, { recursive: true })
      for (const name of readdirSync(this.folder).filter(isStale)) {
        rmSync(join(this.folder, name), { recursive: true, force: true })
      }
    } catch (error) {
      log.warn(`Failed pruning stale downloads: ${errorText(error)}`)
    }
  }
}

/**
 * Whether a file from an earlier run is this exact build. Some sites use the same file name for
 * every release, so without a checksum the name must contain the version.
 */
async function isBuild(
  file: string,
  { version, fileName, sha256 }: ReleaseBuild,
): Promise<boolean> {
  if (sha256) return hasChecksum(file, sha256)
  return fileName.includes(version ?? '')
}
