import { z } from 'zod'
import { callAqoTool } from '../../core/aqo/callAqoTool'
import type { PartnerCertificateInput } from './partnerCertificate'

const text = z.string().optional().catch(undefined)

const answer = z.object({
  kind: z.string().min(1),
  no: text,
  grant_body: text,
  valid_from: text,
  issued_on: text,
})

export type CertificateOverrides = Pick<
  PartnerCertificateInput,
  'noOverride' | 'grantBodyOverride' | 'validFromOverride' | 'issuedOnOverride'
>

/** Details that the platform has set for the user's certificate. Rejects when there are none. */
export async function fetchCertificateOverrides(): Promise<CertificateOverrides> {
  const { no, grant_body, valid_from, issued_on } = answer.parse(await callAqoTool('certificate'))
  return {
    noOverride: no,
    grantBodyOverride: grant_body,
    validFromOverride: valid_from,
    issuedOnOverride: issued_on,
  }
}
