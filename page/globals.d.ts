import type { HostBridge } from '../bridge/hostBridge'
import type { AppConfig } from '../bridge/windowConfig'

declare global {
  /** The host's operations, put into every page by the preload script. */
  var hostBridge: HostBridge
  /** The window's configuration, put into every page by the preload script. */
  var appConfig: AppConfig

  interface Document {
    /** Newer than TypeScript's own list, and than some browsers that tests run in. */
    ariaNotify?(text: string): void
  }
}
