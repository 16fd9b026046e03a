/*
 * Looks up and stores certificates by origin in one file, which is read anew on each call.
 * Failures are logged and not thrown, so to the trust store an unreadable file looks like a site
 * it has never seen.
 */
import { join } from 'node:path'
import { app } from 'electron'
import { log } from '../../log'
import { readRecord, readRecordToReplace, replaceRecord } from '../../settings/recordFile'

const filePath = () => join(app.getPath('userData'), 'known-certificates.json')

/** Certificates of external sites, stored in the user-data folder. */
export const knownCertificates = {
  get(origin: string): string | undefined {
    try {
      const certificate = readRecord(filePath())[origin]
      // Any other type of value counts as unknown.
      return typeof certificate === 'string' ? certificate : undefined
    } catch (error) {
      log.error('The certificates of known sites can’t be read:', error)
      return undefined
    }
  },
  set(origin: string, certificate: string): void {
    try {
      // The existing entries are carried over, since the whole file is replaced.
      replaceRecord(filePath(), { ...readRecordToReplace(filePath()), [origin]: certificate })
    } catch (error) {
      log.error('The certificate of a site could not be kept:', error)
    }
  },
}
