import { isNewerVersion } from '../../bridge/versions'
import { errorText } from '../errors'
import { log } from '../log'
import { BuildDownload, type StepResult, type TellPages } from './buildDownload'
import { logCheckError } from './checkErrorLog'
import { InstallReminders } from './installReminders'
import { type ReleaseBuild, releaseBuild } from './releaseBuild'
import { fetchReleaseManifest, type ReleaseManifest, releaseNotes } from './releaseManifest'
import type { RunningApplication } from './runningApplication'
import { updateState } from './updateState'

const firstCheckMs = 5000
const checkMs = 15 * 60_000
const retryMs = 5 * 60_000
const maxRetries = 6

export type Notice = 'available' | 'ready'

interface UpdaterCallbacks {
  tell: TellPages
  notify(notice: Notice, version: string): void
}

/** Checks for new releases, downloads them and asks the user to install them. */
export class Updater {
  readonly download: BuildDownload
  private readonly reminders: InstallReminders
  private manifest: ReleaseManifest | undefined
  private noticed: string | undefined
  private chosen: string | undefined
  private retry: NodeJS.Timeout | undefined
  private retries = 0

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
      this.retries = 0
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
      const latest = manifest?.version ?? ''
      this.manifest = manifest
      updateState.change({ latestVersion: manifest?.version })
      const isWanted = isManual ? latest !== running : isNewerVersion(latest, running)
      if (manifest && latest && isWanted) {
        await this.announce(manifest, latest)
      } else {
        updateState.change({ updateAvailable: false })
        // Deletes a download that was installed already, or whose release was withdrawn.
        if (!this.isChosen(this.download.ready?.version)) this.download.discard()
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

  /** Whether the user requested this release, which is then installed even if it is older. */
  isChosen(version: string | undefined): boolean {
    return version !== undefined && version === this.chosen
  }

  remindLater(minutes: unknown): { version: string; until: number } {
    const version = this.download.ready?.version ?? this.manifest?.version ?? ''
    return this.reminders.later(version, minutes)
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
    const build = !jump || this.isChosen(version) ? this.newestBuild() : undefined
    if (build && !this.download.isRunning && (await this.download.takeFromDisk(build))) return

    const autoDownload = packaged && !jump && build !== undefined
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
    if (success || this.retry || this.retries === maxRetries) return
    this.retries += 1
    this.retry = setTimeout(() => {
      this.retry = undefined
      if (this.download.ready || this.manifest?.version !== version) return
      log.info(`Retrying update download ${version} (${this.retries}/${maxRetries})`)
      void this.downloadAutomatically(version)
    }, retryMs).unref()
  }
}
