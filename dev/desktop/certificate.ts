import { createHash } from 'node:crypto'
import type { TLSSocket } from 'node:tls'
import { certificateErrorName } from './netError'

/** A certificate in the form that a session's verify handler receives. */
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

/** Chromium's name for the reason why Node rejects a certificate. Undefined for a valid one. */
export function platformVerdict(socket: TLSSocket): string | undefined {
  if (socket.authorized) return undefined
  // At runtime this is the error's code, although Node's types say `Error`.
  return certificateErrorName(String(socket.authorizationError))
}
