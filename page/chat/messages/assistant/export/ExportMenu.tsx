import { Download } from 'lucide-react'
import type { RefObject } from 'react'
import { useIntl } from 'react-intl'
import type { ExportResult } from '../../../../../bridge/records/files'
import { getErrorMessage } from '../../../../core/errors'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../../../ui/DropdownMenu'
import { showErrorToast } from '../../../../ui/toasts/showToast'
import { ActionButton } from '../../content/ActionButton'
import { qemMessageMessages as messages } from '../messages'
import { markdownExportFileName } from './exportFileNames'
import { exportMessageAsPdf } from './exportMessageAsPdf'

interface Props {
  markdown: string
  /** Element that contains the rendered reply. */
  contentRef: RefObject<HTMLElement | null>
  /** Formatted time of the reply. */
  time: string
}

/** Menu that saves a reply as PDF or Markdown. */
export function ExportMenu({ markdown, contentRef, time }: Props) {
  const { formatMessage } = useIntl()
  const label = formatMessage(messages.exportPdf)

  async function run(exportReply: () => Promise<ExportResult>) {
    const fail = (error: unknown) => ({ success: false as const, error: getErrorMessage(error) })
    const answer: ExportResult = await exportReply().catch(fail)
    if (answer.success || answer.canceled) return
    showErrorToast({ title: formatMessage(messages.exportMarkdownFailed), msg: answer.error })
  }
  const exportPdf = () => exportMessageAsPdf(contentRef.current, { title: 'Qem', timestamp: time })
  const exportMarkdown = () =>
    hostBridge.exportMessageFile({
      content: markdown,
      fileName: markdownExportFileName(time),
      extension: 'md',
    })

  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <ActionButton
          label={label}
          title={formatMessage(messages.exportPdfHint)}
          data-testid="assistant-message-export"
        >
          <Download />
        </ActionButton>
      </DropdownMenuTrigger>
      <DropdownMenuContent align="start">
        <DropdownMenuItem onSelect={() => run(exportPdf)}>
          {formatMessage(messages.exportPdfItem)}
        </DropdownMenuItem>
        <DropdownMenuItem onSelect={() => run(exportMarkdown)}>
          {formatMessage(messages.exportMarkdown)}
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
