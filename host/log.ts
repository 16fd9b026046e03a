import { join } from 'node:path'
import { app } from 'electron'
import electronLog from 'electron-log/node'

/** The log methods that the host uses; tests pass their own. */
export interface Logger {
  info(...parts: unknown[]): void
  warn(...parts: unknown[]): void
  error(...parts: unknown[]): void
  debug(...parts: unknown[]): void
}

/** Writes to `logs/main.log` in the user-data folder. */
export const log: Logger = electronLog

// Off until `openLogFile`, so that tests neither write to the user's folders nor print lines.
electronLog.transports.file.level = false
electronLog.transports.console.level = false

export function openLogFile(): void {
  electronLog.transports.file.resolvePathFn = () =>
    join(app.getPath('userData'), 'logs', 'main.log')
  electronLog.transports.file.level = app.isPackaged ? 'info' : 'debug'
  electronLog.transports.console.level = app.isPackaged ? false : 'debug'

  // After the terminal is closed, each logged line would cause an error that gets logged too.
  for (const stream of [process.stdout, process.stderr]) {
    stream.on('error', () => {
      electronLog.transports.console.level = false
    })
  }
}

/** Adds a prefix such as "[hox-backend]" to every line. */
export function prefixed(prefix: string): Logger {
  return {
    info: (...parts) => log.info(prefix, ...parts),
    warn: (...parts) => log.warn(prefix, ...parts),
    error: (...parts) => log.error(prefix, ...parts),
    debug: (...parts) => log.debug(prefix, ...parts),
  }
}
