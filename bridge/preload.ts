import { contextBridge, ipcRenderer, webUtils } from 'electron'
import { createAppConfig } from './preload/appConfig'
import { createHostBridge } from './preload/createHostBridge'
import { HostEventSubscriptions } from './preload/hostEvents'
import { memberCalls } from './preload/memberCalls'

/**
 * A function of the page arrives here in a new wrapper each time. Only in the page's own world,
 * where the wrapper falls off again, can two of them be compared.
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
