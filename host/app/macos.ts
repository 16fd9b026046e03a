import { execFile } from 'node:child_process'
import { join } from 'node:path'
import { app, nativeImage } from 'electron'
import { log } from '../log'
import { bundleOf, lsregister } from '../system/macBundle'

/** Sets up the About panel, dock icon and link registration, which only macOS needs. */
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

/** After some updates macOS forgets that Qem opens qem: links; registering again restores that. */
function registerBundle(bundle: string): void {
  execFile(lsregister, ['-f', bundle], { timeout: 5000 }, (error) => {
    if (error) log.warn(`LaunchServices re-register failed: ${error.message}`)
  })
}
