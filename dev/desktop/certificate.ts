import { createHash } from 'node:crypto'
import type { TLSSocket } from 'node:tls'
import { certificateErrorName } from './netError'

/** What a browsing session's certificate check gets to see. */
export interface PresentedCertificate {
  data: string
  fingerprint: string
  subjectName: string
  issuerName: string
  validStart: number
  validExpiry: number
  serialNumber: string
}

export function presentedCertificate(socket: TLSSocket): PresentedCertificate {
  const { raw, subject, issuer, valid_from, valid_to, serialNumber } = socket.getPeerCertificate()
  const seconds = (date: string) => Math.floor(Date.parse(date) / 1000)
  return {
    data: `-----BEGIN CERTIFICATE-----\n${raw.toString('base64')}\n-----END CERTIFICATE-----\n`,
    fingerprint: `sha256/${createHash('sha256').update(raw).digest('base64')}`,
    subjectName: String(subject.CN),
    issuerName: String(issuer.CN),
    validStart: seconds(valid_from),
    validExpiry: seconds(valid_to),
    serialNumber,
  }
}

/** Chromium's name for what the platform holds against the certificate, if anything. */
export function platformVerdict(socket: TLSSocket): string | undefined {
  if (socket.authorized) return undefined
  // Node gives the code of the error here, whatever its types say.
  return certificateErrorName(String(socket.authorizationError))
}
