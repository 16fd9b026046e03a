import { join } from 'node:path'
import { app, dialog } from 'electron'
import { log } from '../log'
import { readRecord, readRecordToReplace, replaceRecord } from '../settings/recordFile'
import { type ChangedCertificate, systemTrusted } from './certificateTrustStore'

const filePath = () => join(app.getPath('userData'), 'known-certificates.json')

/** Certificates of external sites, stored in the user-data folder. */
export const knownCertificates = {
  get(origin: string): string | undefined {
    try {
      const certificate = readRecord(filePath())[origin]
      return typeof certificate === 'string' ? certificate : undefined
    } catch (error) {
      log.error('The certificates of known sites can’t be read:', error)
      return undefined
    }
  },
  set(origin: string, certificate: string): void {
    try {
      replaceRecord(filePath(), { ...readRecordToReplace(filePath()), [origin]: certificate })
    } catch (error) {
      log.error('The certificate of a site could not be kept:', error)
    }
  },
}

/** Warns the user that a site's certificate has changed, before the secret is sent to it. */
export async function askAboutCertificate(change: ChangedCertificate): Promise<boolean> {
  const { origin, known, presented } = change
  const { response } = await dialog.showMessageBox({
    type: 'warning',
    title: 'Certificate Changed',
    message: `${origin} shows another certificate than before.`,
    detail: [
      'A site that was set up anew or restarted may have made itself a new one. It may also be somebody else who answers in its place, and would get your access to the site.',
      `Before: ${known === systemTrusted ? 'a certificate that this computer trusts' : known}\nNow: ${presented}`,
      'If you don’t trust it, Qem stays away from this site until its next start.',
    ].join('\n\n'),
    buttons: ['Trust New Certificate', 'Don’t Trust'],
    defaultId: 1,
    cancelId: 1,
  })
  return response === 0
}
