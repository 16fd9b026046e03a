import { FileText, Folder } from 'lucide-react'
import { useIntl } from 'react-intl'
import { cn } from '../../../ui/cn'
import { openInFileManager } from '../../../ui/messages'
import type { LocalDocument } from './localPaths'
import { useRevealPath } from './useRevealPath'

interface Props {
  doc: LocalDocument
  className?: string
}

/**
 * Button with the name of a local file or folder. A click shows it in the system's file manager.
 */
export function LocalPathChip({ doc, className }: Props) {
  const { formatMessage } = useIntl()
  const reveal = useRevealPath()
  const Icon = doc.kind === 'dir' ? Folder : FileText
  return (
    <button
      type="button"
      className={cn('local-path-chip', className)}
      title={`${formatMessage(openInFileManager)}: ${doc.path}`}
      data-testid="local-document-chip"
      data-local-kind={doc.kind}
      data-path={doc.written}
      onClick={() => reveal(doc)}
    >
      <Icon aria-hidden="true" />
      <span>{doc.label}</span>
    </button>
  )
}
