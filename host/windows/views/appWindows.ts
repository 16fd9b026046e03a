import { homedir } from 'node:os'
import type { BrowserWindow } from 'electron'
import type { AppWindowRequest } from '../../../bridge/records/system'
import { isRetiredChatApp } from '../../../bridge/retiredChatApp'
import { titleCaseWords } from '../../../bridge/titleCaseWords'
import { backendLeases } from '../../backend/backends'
import { log } from '../../log'
import { bringForward } from '../openWindows'
import { newPageWindow, pageUrl } from '../pageWindow'
import { baseWindowConfig, getWindowConfig } from '../windowConfig'

/** The window of each MCP app that was launched on its own, by the app's name. */
const appWindows = new Map<string, BrowserWindow>()

/** Opens an MCP app in a window of its own, on the backend of the window it is launched from. */
export async function launchApp(launcher: BrowserWindow, app: AppWindowRequest): Promise<void> {
  try {
    await openAppWindow(launcher, app)
  } catch (error) {
    log.error('Failed to launch app:', error)
    throw error
  }
}

async function openAppWindow(launcher: BrowserWindow, app: AppWindowRequest): Promise<void> {
  const { name, uri, mcpServers = [], width = 800, height = 600, resizable = true } = app
  if (isRetiredChatApp(app)) throw new Error('This built-in Chat app is no longer supported.')
  const lease = backendLeases.get(launcher.id)
  if (!lease) throw new Error('No backend lease found for launching window')
  const workingDir = getWindowConfig(launcher).QEM_WORKING_DIR?.trim() || homedir()

  const window = newPageWindow(
    { ...baseWindowConfig(), QEM_WORKING_DIR: workingDir, QEM_VERSION: process.env.QEM_VERSION },
    {
      title: titleCaseWords(name),
      width,
      height,
      useContentSize: true,
      resizable,
      fullscreenable: false,
      show: false,
    },
  )
  const { id } = window
  backendLeases.attachWindow(id, lease)
  appWindows.set(name, window)
  window.once('closed', () => {
    void backendLeases.releaseWindow(id)
    // A later launch under the same name may have taken its place.
    if (appWindows.get(name) === window) appWindows.delete(name)
  })

  const [extensionName = ''] = mcpServers
  try {
    await window.loadURL(
      pageUrl('/standalone-app', { resourceUri: uri, extensionName, appName: name, workingDir }),
    )
  } catch (error) {
    // Whoever closes a window that still loads doesn't miss it.
    if (window.isDestroyed()) return
    window.destroy()
    throw error
  }
  window.show()
}

export function refreshApp(name: string): void {
  const window = appWindows.get(name)
  if (!window) {
    log.info(`App window for '${name}' not found or destroyed, skipping refresh`)
    return
  }
  bringForward(window)
  window.reload()
}

export function closeApp(name: string): void {
  const window = appWindows.get(name)
  if (window) window.close()
  else log.info(`App window for '${name}' not found or destroyed, skipping close`)
}
