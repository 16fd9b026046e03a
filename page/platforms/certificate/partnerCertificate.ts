import type { AqoUser } from '../../../bridge/records/aqo'

type CertificateKind = 'fde' | 'channel'
/** Empty before the first certification. */
export type CertificateLevel = 'L1' | 'L2' | 'L3' | ''

/** Everything printed on a certificate. */
export interface PartnerCertificateInput {
  kind: CertificateKind
  name: string
  account: string
  userId: string
  level: CertificateLevel
  /** Today, as YYYY-MM-DD. */
  printedAt: string
  /** Server on which the holder is registered. */
  server: string
  /** Texts set by the platform, which replace our own. */
  noOverride?: string
  grantBodyOverride?: string
  validFromOverride?: string
  issuedOnOverride?: string
}

export const certificateTitles: Record<CertificateKind, string> = {
  channel: '渠道合伙人授权证书',
  fde: '交付合伙人认证证书',
}

/** Undefined for users without a certificate: only delivery and channel partners have one. */
export function partnerCertificateKind({ role, nature }: AqoUser): CertificateKind | undefined {
  if (role === 'fde') return 'fde'
  return role === 'partner' && nature === 'channel' ? 'channel' : undefined
}

const levels = ['L1', 'L2', 'L3'] as const

export function partnerCertificateLevel({ level_code, level }: AqoUser): CertificateLevel {
  const code = level_code?.trim().toUpperCase()
  const words = level?.trimStart().toUpperCase()
  return (
    levels.find((known) => known === code) ?? levels.find((known) => words?.startsWith(known)) ?? ''
  )
}
