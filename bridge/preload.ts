import { contextBridge, ipcRenderer, webUtils } from 'electron'
import { createAppConfig } from './preload/appConfig'
import { createHostBridge } from './preload/createHostBridge'
import { HostEventSubscriptions } from './preload/hostEventSubscriptions'
import { memberCalls } from './preload/memberCalls'

/**
 * Each call gets a new wrapper around a page's function, so `===` fails in the preload script. In
 * the page's own world the functions are unwrapped and can be compared.
 */
const isSame: (one: unknown, other: unknown) => boolean = contextBridge.executeInMainWorld({
  func: () => (one: unknown, other: unknown) => one === other,
})

const calls = memberCalls(ipcRenderer)
const config = calls.getWindowConfig() ?? {}

contextBridge.exposeInMainWorld('appConfig', createAppConfig(config, calls.getAppLocale))
contextBridge.exposeInMainWorld(
  'hostBridge',
  createHostBridge(calls, new HostEventSubscriptions(ipcRenderer, isSame), config, {
    platform: process.platform,
    arch: process.arch,
    getPathForFile: (file) => webUtils.getPathForFile(file),
  }),
)
