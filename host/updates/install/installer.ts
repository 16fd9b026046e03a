import { access } from 'node:fs/promises'
import { errorText } from '../../errors'
import { log } from '../../log'
import type { StepResult } from '../buildDownload'
import { isStaleDownload } from '../isStaleDownload'
import type { Updater } from '../updater'
import { planInstall } from './planInstall'
import { startInstall } from './startInstall'

/** Installs the downloaded build, at most once per run of the application. */
export class Installer {
  private installing: Promise<StepResult> | undefined

  constructor(private readonly updater: Updater) {}

  async install(): Promise<StepResult> {
    this.installing ??= this.installReadyBuild()
    const result = await this.installing
    if (!result.success) this.installing = undefined
    return result
  }

  /**
   * True if the new version will start by itself, so that the old one must not be restarted. Skips
   * builds that the user has to install by hand. Never rejects: quitting goes on even if the install
   * fails.
   */
  async installOnQuit(): Promise<boolean> {
    const { application, download } = this.updater
    const { ready } = download
    if (!ready || !(await exists(ready.file))) return false
    if (planInstall(ready.file, application).kind === 'open') return false
    const { success, error } = await this.install()
    if (success) log.info(`Update applied on quit: ${ready.version}`)
    else log.warn(`Update apply on quit failed: ${error ?? 'unknown'}`)
    return success
  }

  private async installReadyBuild(): Promise<StepResult> {
    const { application, download, chosen } = this.updater
    const { ready } = download
    if (!ready || !(await exists(ready.file))) {
      return { success: false, error: 'No downloaded update to install' }
    }
    try {
      const releases = { running: application.version, chosen, isOffered: true }
      if (isStaleDownload(ready.version, releases)) return this.discard(ready)
      await startInstall(planInstall(ready.file, application), ready.file, application.processId)
      return { success: true, error: null }
    } catch (error) {
      const text = errorText(error) || 'Failed to install update'
      log.error(`Update install failed: ${text}`)
      return { success: false, error: text }
    }
  }

  private discard({ version = 'unknown', file }: { version?: string; file: string }) {
    const { application, download } = this.updater
    log.warn(`已下载的版本 ${version} 不比当前版本 ${application.version} 新，已丢弃：${file}`)
    download.discard()
    const error = `Staged update ${version} is not newer than ${application.version}; discarded`
    return { success: false, error }
  }
}

const exists = (file: string): Promise<boolean> =>
  access(file).then(
    () => true,
    () => false,
  )
