import { Download, Link, TriangleAlert } from 'lucide-react'
import { useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { saveTextFile } from '../../../core/saveTextFile'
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
import { createFullReport, createReportText, getContactUrl } from './problemReport'

interface Props {
  isOpen: boolean
  onClose: () => void
  sessionId: string
}

const contents = ['systemInfo', 'sessionMessages', 'logFiles', 'configSettings'] as const

/** Downloads a diagnostics report, or copies a summary and opens the contact page. */
export function DiagnosticsModal({ isOpen, onClose, sessionId }: Props) {
  const { formatMessage } = useIntl()
  const [action, setAction] = useState<'download' | 'contact'>()
  /** Aborted when the dialog closes, since the backend may answer late or never. */
  const running = useRef<AbortController>(undefined)
  const toasts = ToastService.getInstance()

  function close() {
    running.current?.abort()
    setAction(undefined)
    onClose()
  }

  /** Runs `prepare`, then the function it returns, unless the dialog has been closed meanwhile. */
  async function run(
    started: NonNullable<typeof action>,
    prepare: () => Promise<() => Promise<unknown>>,
    failure: { title: string; msg: string },
  ) {
    const own = new AbortController()
    running.current = own
    setAction(started)
    try {
      const handOver = await prepare()
      if (own.signal.aborted) return
      await handOver()
      if (!own.signal.aborted) close()
    } catch (error) {
      console.error('Failed to hand over the diagnostics report:', error)
      if (own.signal.aborted) return
      toasts.error(failure)
      setAction(undefined)
    }
  }

  async function prepareDownload() {
    const report = await createFullReport(sessionId)
    return () => saveTextFile(report, { defaultPath: `diagnostics_${sessionId}.json` })
  }
  const download = () =>
    run('download', prepareDownload, {
      title: formatMessage(messages.diagnosticsErrorTitle),
      msg: formatMessage(messages.diagnosticsErrorMsg),
    })

  async function prepareContact() {
    const text = await createReportText(sessionId)
    return async () => {
      await hostBridge.writeClipboardText(text)
      toasts.success({
        title: formatMessage(messages.copiedTitle),
        msg: formatMessage(messages.copiedMsg),
      })
      await hostBridge.openExternal(getContactUrl())
    }
  }
  const contact = () =>
    run('contact', prepareContact, {
      title: formatMessage(messages.systemInfoErrorTitle),
      msg: formatMessage(messages.systemInfoErrorMsg),
    })

  return (
    <Dialog open={isOpen} onOpenChange={close}>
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
