import { homedir } from 'node:os'
import type { BrowserWindow } from 'electron'
import { appWindowTitle } from '../../../bridge/appWindowTitle'
import type { AppWindowRequest } from '../../../bridge/records/system'
import { isRetiredChatApp } from '../../../bridge/retiredChatApp'
import { backendLeases } from '../../backend/backends'
import { log } from '../../log'
import { bringForward } from '../bringForward'
import { newPageWindow, pageUrl } from '../pageWindow'
import { baseWindowConfig, getWindowConfig } from '../windowConfig'

/** Standalone windows of MCP apps, by app name, newest last. */
const appWindows = new Map<string, readonly BrowserWindow[]>()
const windowsOf = (name: string) => appWindows.get(name) ?? []

/** Opens an MCP app in its own window, which uses the backend of the launching window. */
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
      title: appWindowTitle(name),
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
  appWindows.set(name, [...windowsOf(name), window])
  window.once('closed', () => {
    void backendLeases.releaseWindow(id)
    const others = windowsOf(name).filter((other) => other !== window)
    if (others.length > 0) appWindows.set(name, others)
    else appWindows.delete(name)
  })

  const [extensionName = ''] = mcpServers
  try {
    await window.loadURL(
      pageUrl('/standalone-app', { resourceUri: uri, extensionName, appName: name, workingDir }),
    )
  } catch (error) {
    // Not an error if the user closed the window while it was loading.
    if (window.isDestroyed()) return
    window.destroy()
    throw error
  }
  window.show()
}

export function refreshApp(name: string): void {
  const window = windowsOf(name).at(-1)
  if (!window) {
    log.info(`App window for '${name}' not found or destroyed, skipping refresh`)
    return
  }
  bringForward(window)
  window.reload()
}

export function closeApp(name: string): void {
  for (const window of windowsOf(name)) window.close()
  if (!appWindows.has(name))
    log.info(`App window for '${name}' not found or destroyed, skipping close`)
}
