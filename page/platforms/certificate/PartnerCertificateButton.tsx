import { Award } from 'lucide-react'
import { useState } from 'react'
import type { AqoUser } from '../../../bridge/records/aqo'
import { dayKey } from '../../core/localTime'
import { Button } from '../../ui/Button'
import { Dialog, DialogTrigger } from '../../ui/Dialog'
import { CertificateDialog } from './CertificateDialog'
import { type CertificateOverrides, fetchCertificateOverrides } from './certificateOverrides'
import {
  certificateTitles,
  partnerCertificateKind,
  partnerCertificateLevel,
} from './partnerCertificate'

/** Button that shows the user's certificate. Renders nothing for users without one. */
export function PartnerCertificateButton({ user, server }: { user: AqoUser; server: string }) {
  const [overrides, setOverrides] = useState<CertificateOverrides>()
  const kind = partnerCertificateKind(user)
  if (!kind) return null

  const { name, account = '', id: userId = '' } = user
  const input = {
    kind,
    name: name || account,
    account,
    userId,
    level: partnerCertificateLevel(user),
    printedAt: dayKey(new Date()),
    server,
    ...overrides,
  }
  const onOpenChange = (open: boolean) => {
    if (open) fetchCertificateOverrides().then(setOverrides, () => {})
  }
  return (
    <Dialog onOpenChange={onOpenChange}>
      <DialogTrigger asChild>
        <Button variant="outline" size="sm" data-testid="aqo-cert-open">
          <Award />
          {certificateTitles[kind]}
        </Button>
      </DialogTrigger>
      <CertificateDialog input={input} />
    </Dialog>
  )
}
