import { Download, Link, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { downloadFile } from '../../../core/downloadFile'
import { Button } from '../../../ui/Button'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../../ui/Dialog'
import { ToastService } from '../../../ui/toasts/ToastService'
import { diagnosticsModalMessages as messages } from './messages'
import { createReportFile, createReportText, getContactUrl } from './problemReport'

interface Props {
  isOpen: boolean
  onClose: () => void
  sessionId: string
}

const contents = ['systemInfo', 'sessionMessages', 'logFiles', 'configSettings'] as const

/** Hands what is known of a problem to the user, or to the maker. */
export function DiagnosticsModal({ isOpen, onClose, sessionId }: Props) {
  const { formatMessage } = useIntl()
  const [action, setAction] = useState<'download' | 'contact'>()
  const toasts = ToastService.getInstance()

  async function download() {
    setAction('download')
    try {
      downloadFile(await createReportFile(sessionId))
      onClose()
    } catch (error) {
      console.error('Failed to download the diagnostics report:', error)
      toasts.error({
        title: formatMessage(messages.diagnosticsErrorTitle),
        msg: formatMessage(messages.diagnosticsErrorMsg),
      })
    }
    setAction(undefined)
  }

  async function contact() {
    setAction('contact')
    try {
      await hostBridge.writeClipboardText(await createReportText(sessionId))
      toasts.success({
        title: formatMessage(messages.copiedTitle),
        msg: formatMessage(messages.copiedMsg),
      })
      await hostBridge.openExternal(getContactUrl())
      onClose()
    } catch (error) {
      console.error('Failed to hand over the diagnostics summary:', error)
      toasts.error({
        title: formatMessage(messages.systemInfoErrorTitle),
        msg: formatMessage(messages.systemInfoErrorMsg),
      })
    }
    setAction(undefined)
  }

  return (
    <Dialog open={isOpen} onOpenChange={(open) => !open && !action && onClose()}>
      <DialogContent className="sm:max-w-xl">
        <DialogHeader className="pr-6 pb-0">
          <DialogTitle className="flex items-center gap-2">
            <TriangleAlert className="size-5 shrink-0 text-orange-600 dark:text-orange-400" />
            {formatMessage(messages.reportProblem)}
          </DialogTitle>
          <DialogDescription className="pt-2">
            {formatMessage(messages.description)}
          </DialogDescription>
        </DialogHeader>
        <div className="flex flex-col gap-4 text-sm">
          <ul className="list-disc pl-5">
            {contents.map((key) => (
              <li key={key}>{formatMessage(messages[key])}</li>
            ))}
          </ul>
          <p>
            <strong>Warning:</strong> {formatMessage(messages.sensitiveWarning)}
          </p>
          <p className="text-text-secondary">{formatMessage(messages.attachHint)}</p>
        </div>
        <DialogFooter className="sm:flex-wrap">
          <Button variant="outline" disabled={!!action} onClick={onClose}>
            {formatMessage(messages.cancel)}
          </Button>
          <Button variant="outline" disabled={!!action} onClick={download}>
            <Download />
            {formatMessage(action === 'download' ? messages.downloading : messages.download)}
          </Button>
          <Button disabled={!!action} onClick={contact}>
            <Link />
            {formatMessage(action === 'contact' ? messages.opening : messages.contactAndCopy)}
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
