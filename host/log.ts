import { join } from 'node:path'
import { app } from 'electron'
import electronLog from 'electron-log/node'

/** What a part of the host needs of a log, so that tests can listen. */
export interface Logger {
  info(...parts: unknown[]): void
  warn(...parts: unknown[]): void
  error(...parts: unknown[]): void
  debug(...parts: unknown[]): void
}

/** The host's log: `logs/main.log` in the user-data folder. */
export const log: Logger = electronLog

// Tests write no log: neither into the user's folders nor between their results.
electronLog.transports.file.level = false
electronLog.transports.console.level = false

export function openLogFile(): void {
  electronLog.transports.file.resolvePathFn = () =>
    join(app.getPath('userData'), 'logs', 'main.log')
  electronLog.transports.file.level = app.isPackaged ? 'info' : 'debug'
  electronLog.transports.console.level = app.isPackaged ? false : 'debug'

  // Once the terminal is gone, every line written to it would be one more error to write about.
  for (const stream of [process.stdout, process.stderr]) {
    stream.on('error', () => {
      electronLog.transports.console.level = false
    })
  }
}

/** A log whose lines begin with a part's own prefix, such as "[hox-backend]". */
export function prefixed(prefix: string, target: Logger = log): Logger {
  return {
    info: (...parts) => target.info(prefix, ...parts),
    warn: (...parts) => target.warn(prefix, ...parts),
    error: (...parts) => target.error(prefix, ...parts),
    debug: (...parts) => target.debug(prefix, ...parts),
  }
}
