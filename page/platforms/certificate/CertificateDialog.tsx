import { Download, ExternalLink, LoaderCircle } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { BusyButton } from '../../ui/BusyButton'
import { Button } from '../../ui/Button'
import {
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../ui/Dialog'
import { showErrorToast, showSuccessToast } from '../../ui/toasts/showToast'
import { aqoCertMessages as messages } from './messages'
import { certificateTitles, type PartnerCertificateInput } from './partnerCertificate'
import { renderPartnerCertificate } from './renderPartnerCertificate'

const margins = { top: 0, bottom: 0, left: 0, right: 0 }

export function CertificateDialog({ input }: { input: PartnerCertificateInput }) {
  const { formatMessage } = useIntl()
  const [isExporting, setIsExporting] = useState(false)
  const title = certificateTitles[input.kind]
  const server = input.server.trim().replace(/\/+$/, '')
  const html = renderPartnerCertificate(input)
  const tellFailure = () => showErrorToast({ title: formatMessage(messages.exportFailed) })

  async function exportPdf() {
    setIsExporting(true)
    const fileName = `QuonAQO-${title}-${input.name}.pdf`.replace(/[\\/:*?"<>|]/g, '_')
    const result = await hostBridge
      .exportMessagePdf({ html, fileName, margins })
      .catch(() => ({ success: false as const }))
    setIsExporting(false)
    if (result.success) {
      showSuccessToast({ title: formatMessage(messages.exported), msg: result.filePath })
    } else if (!('canceled' in result && result.canceled)) tellFailure()
  }

  return (
    <DialogContent data-testid="aqo-cert-dialog" className="sm:max-w-[900px]">
      <DialogHeader>
        <DialogTitle>{title}</DialogTitle>
        <DialogDescription>{formatMessage(messages.dialogDesc)}</DialogDescription>
      </DialogHeader>
      <iframe
        // Loading another document into the same iframe would add a step to the window's history.
        key={html}
        data-testid="aqo-cert-preview"
        title={title}
        sandbox=""
        srcDoc={html}
        className="mx-auto h-[min(76vh,calc(100vh-13rem))] w-full max-w-[210mm] rounded-md border border-border-primary bg-white"
      />
      <DialogFooter>
        <Button
          variant="outline"
          data-testid="aqo-cert-browser"
          disabled={!server}
          onClick={() => hostBridge.openExternal(`${server}/cert`).catch(tellFailure)}
        >
          <ExternalLink />
          {formatMessage(messages.openInBrowser)}
        </Button>
        <BusyButton data-testid="aqo-cert-export" isBusy={isExporting} onClick={exportPdf}>
          {isExporting ? <LoaderCircle className="animate-spin" /> : <Download />}
          {formatMessage(isExporting ? messages.exporting : messages.export)}
        </BusyButton>
      </DialogFooter>
    </DialogContent>
  )
}
