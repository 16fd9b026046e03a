/*
 * Registers two window listeners that format failures for `hostBridge.logInfo`. Each call adds a
 * new pair, so installing them twice would log every failure twice.
 */
import { formatErrorDetail } from '../../bridge/formatErrorDetail'

/** Writes uncaught errors to the host's log. */
export function installGlobalErrorListeners() {
  window.addEventListener('unhandledrejection', ({ reason }) => {
    hostBridge.logInfo(`[UNHANDLED REJECTION] ${formatErrorDetail(reason)}`)
  })
  window.addEventListener('error', ({ message, filename, lineno, colno }) => {
    hostBridge.logInfo(`[GLOBAL ERROR] ${message} at ${filename}:${lineno}:${colno}`)
  })
}
