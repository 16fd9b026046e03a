import type { HostBridge } from '../bridge/hostBridge'
import type { AppConfig } from '../bridge/windowConfig'

declare global {
  /** Operations of the host, provided by the preload script. */
  var hostBridge: HostBridge
  /** Configuration of the window, provided by the preload script. */
  var appConfig: AppConfig

  interface AudioContextOptions {
    /**
     * Missing in TypeScript's own types. Without an output, the samples keep coming when the
     * speakers or headphones hang.
     */
    sinkId?: { type: 'none' }
  }

  interface Document {
    /** Missing in TypeScript's own types, and in some browsers that tests run in. */
    ariaNotify?(text: string): void
  }
}
