import type { PartnerCertificateInput } from './partnerCertificate'

export function partnerCertificateNumber(
  input: Pick<PartnerCertificateInput, 'kind' | 'userId' | 'level' | 'noOverride'>,
): string {
  const { kind, userId, level, noOverride } = input
  if (noOverride?.trim()) return noOverride
  const part = userId.split('-').at(-1) || '—'
  return ['KVR', kind === 'channel' ? 'CH' : 'FDE', kind === 'fde' && level, part]
    .filter(Boolean)
    .join('-')
}
