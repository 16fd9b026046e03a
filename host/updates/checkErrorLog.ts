import { log } from '../log'

const offline =
  /ERR_NAME_NOT_RESOLVED|ERR_INTERNET_DISCONNECTED|ERR_NETWORK_CHANGED|ERR_CONNECTION_\w+|ENOTFOUND|ECONNREFUSED|ECONNRESET|ETIMEDOUT|EAI_AGAIN|network error/i
const repeatMs = 300_000

let last = { kind: '', at: 0 }

/** Logs a failed check. Being offline is no error, and is logged at most every five minutes. */
export function logCheckError(text: string): void {
  const kind = text.match(offline)?.[0].toUpperCase()
  if (!kind) {
    log.error('Error checking for updates:', text)
    return
  }
  const now = Date.now()
  if (kind === last.kind && now - last.at < repeatMs) return
  last = { kind, at: now }
  log.info(`Update check skipped: offline (${kind}); will retry automatically`)
}
