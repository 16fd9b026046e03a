import { isNewerVersion } from '../../bridge/versions'
import { errorText } from '../errors'
import { log } from '../log'
import { BuildDownload, type StepResult, type TellPages } from './buildDownload'
import { logCheckError } from './checkErrorLog'
import { DownloadRetries } from './downloadRetries'
import { InstallReminders } from './installReminders'
import { isStaleDownload } from './isStaleDownload'
import { type ReleaseBuild, releaseBuild } from './releaseBuild'
import {
  fetchReleaseManifest,
  type ReleaseManifest,
  releaseManifestAddress,
  releaseNotes,
} from './releaseManifest'
import type { RunningApplication } from './runningApplication'
import { updateState } from './updateState'

const firstCheckMs = 5000
const checkMs = 15 * 60_000

export type Notice = 'available' | 'ready'

interface UpdaterCallbacks {
  tell: TellPages
  notify(notice: Notice, version: string): void
}

/** Checks for new releases, downloads them and asks the user to install them. */
export class Updater {
  readonly download: BuildDownload
  /** Release that the user requested, which is then installed even if it is older. */
  chosen: string | undefined
  private readonly reminders: InstallReminders
  private manifest: ReleaseManifest | undefined
  private noticed: string | undefined
  private readonly retries = new DownloadRetries()

  constructor(
    readonly application: RunningApplication,
    private readonly callbacks: UpdaterCallbacks,
  ) {
    const { tell, notify } = callbacks
    this.reminders = new InstallReminders((version) => {
      if (this.download.ready?.version !== version) return
      tell('update-downloaded', { version, silent: false, reminded: true })
      notify('ready', version)
      log.info(`稍后提醒时间已到，再次提示安装版本 ${version}`)
    })
    this.download = new BuildDownload(application.updatesFolder, tell, (version = '') => {
      this.retries.startOver()
      const asks = this.reminders.shouldAsk(version)
      tell('update-downloaded', { version, silent: !asks })
      if (asks) notify('ready', version)
    })
  }

  start(): void {
    const { version, platform, arch, packaged } = this.application
    log.info(`Current app version: ${version} (${platform}/${arch}, packaged: ${packaged})`)
    this.download.removeLeftovers()
    updateState.change({})
    setTimeout(() => this.check('startup'), firstCheckMs).unref()
    setInterval(() => {
      if (this.download.isRunning) return
      this.reminders.remindIfDue()
      void this.check('scheduled')
    }, checkMs).unref()
  }

  /** Returns an error text or null. Only a manual check offers a release that isn't newer. */
  async check(trigger: 'startup' | 'scheduled' | 'manual'): Promise<string | null> {
    const isManual = trigger === 'manual'
    const running = this.application.version
    try {
      const manifest = await fetchReleaseManifest()
      if (!manifest?.version) throw new Error(`No release at ${releaseManifestAddress()}`)
      const latest = manifest.version
      this.manifest = manifest
      updateState.change({ latestVersion: latest })
      const isWanted = isManual ? latest !== running : isNewerVersion(latest, running)
      if (isWanted) {
        await this.announce(manifest, latest)
      } else {
        updateState.change({ updateAvailable: false })
        this.discardStaleDownload(latest)
        if (isManual) this.callbacks.tell('update-not-available', { version: running })
      }
      return null
    } catch (error) {
      const text = errorText(error) || 'Failed to check for updates'
      logCheckError(text)
      if (isManual) this.callbacks.tell('error', text)
      return text
    }
  }

  /** Downloads the latest known release at the user's request. */
  downloadChosen(manifest = this.manifest): Promise<StepResult> {
    this.manifest = manifest
    this.chosen = manifest?.version
    return this.download.fetch(this.newestBuild())
  }

  remindLater(minutes: unknown): { version: string; until: number } {
    const version = this.download.ready?.version ?? this.manifest?.version ?? ''
    return this.reminders.later(version, minutes)
  }

  /** Deletes a downloaded release that isn't offered any more, unless the user chose the latest. */
  private discardStaleDownload(latest: string): void {
    const { download, application } = this
    // A withdrawn release isn't installed, even if the user chose it.
    const chosen = this.chosen === latest ? latest : undefined
    const releases = { running: application.version, chosen, isOffered: false }
    if (isStaleDownload(download.ready?.version, releases)) download.discard()
  }

  private newestBuild(): ReleaseBuild | undefined {
    return releaseBuild(this.manifest, this.application)
  }

  private async announce(manifest: ReleaseManifest, version: string): Promise<void> {
    const { version: running, packaged } = this.application
    const jump = !isNewerVersion(version, running)
    log.info(`Update available: ${version} (current ${running}, jump: ${jump})`)
    updateState.change({ updateAvailable: true })

    // An older release is downloaded only when the user requests it.
    const build = !jump || version === this.chosen ? this.newestBuild() : undefined
    if (build && !this.download.isRunning && (await this.download.takeFromDisk(build))) return

    if (this.noticed !== version) this.retries.startOver()
    const autoDownload = packaged && !jump && build !== undefined && !this.retries.isPaused
    this.callbacks.tell('update-available', {
      version,
      notes: releaseNotes(manifest),
      autoDownload,
      jump,
      downgrade: jump && isNewerVersion(running, version),
    })
    if (!autoDownload) return
    if (this.noticed !== version) this.callbacks.notify('available', version)
    this.noticed = version
    void this.downloadAutomatically(version)
  }

  private async downloadAutomatically(version: string): Promise<void> {
    const { success } = await this.download.fetch(this.newestBuild())
    if (success) return
    this.retries.schedule((attempt) => {
      if (this.download.ready || this.manifest?.version !== version) return
      log.info(`Retrying update download ${version} (${attempt})`)
      void this.downloadAutomatically(version)
    })
  }
}
