import { execFile } from 'node:child_process'
import { join } from 'node:path'
import { app, nativeImage } from 'electron'
import { log } from '../log'
import { bundleOf, lsregister } from '../system/macBundle'

/** What only macOS asks of an application: its About panel, its dock icon, its links. */
export function prepareMac(): void {
  if (process.platform !== 'darwin') return
  app.setAboutPanelOptions({ applicationName: 'Qem', applicationVersion: app.getVersion() })
  if (!app.isPackaged) return

  const iconPath = join(process.resourcesPath, 'images', 'icon-512.png')
  const icon = nativeImage.createFromPath(iconPath)
  if (icon.isEmpty()) log.warn(`Dock icon image unavailable: ${iconPath}`)
  else app.dock?.setIcon(icon)

  const bundle = bundleOf(process.execPath)
  if (bundle) setTimeout(() => registerBundle(bundle), 3000).unref()
}

/** The system forgets after some updates which application opens qem: links. */
function registerBundle(bundle: string): void {
  execFile(lsregister, ['-f', bundle], { timeout: 5000 }, (error) => {
    if (error) log.warn(`LaunchServices re-register failed: ${error.message}`)
  })
}
