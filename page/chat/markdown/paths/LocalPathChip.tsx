import { FileText, Folder } from 'lucide-react'
import { useIntl } from 'react-intl'
import { cn } from '../../../ui/cn'
import { confirmationModalMessages as answers, openInFileManager } from '../../../ui/messages'
import { isOnServerMessage, localPathMessages } from '../messages'
import type { LocalDocument } from './localPaths'

interface Props {
  doc: LocalDocument
  className?: string
}

/**
 * Button with the name of a local file or folder. A click shows it in the system's file manager.
 */
export function LocalPathChip({ doc, className }: Props) {
  const { formatMessage } = useIntl()
  const Icon = doc.kind === 'dir' ? Folder : FileText

  /** Asks first, because the system may send the user's credentials to the server. */
  async function mayConnect(server: string) {
    const { response } = await hostBridge.showMessageBox({
      type: 'warning',
      buttons: [formatMessage(answers.defaultCancel), formatMessage(answers.defaultConfirm)],
      defaultId: 0,
      title: doc.path,
      message: formatMessage(isOnServerMessage, { server }),
      detail: doc.path,
    })
    return response === 1
  }

  const reveal = async () => {
    if (doc.server && !(await mayConnect(doc.server))) return
    const { success } = await hostBridge.revealLocalPath(doc.path)
    if (success) return
    await hostBridge.showMessageBox({
      type: 'warning',
      buttons: ['OK'],
      title: doc.path,
      message: formatMessage(localPathMessages.pathNotFound),
      detail: doc.path,
    })
  }

  return (
    <button
      type="button"
      className={cn('local-path-chip', className)}
      title={`${formatMessage(openInFileManager)}: ${doc.path}`}
      data-testid="local-document-chip"
      data-local-kind={doc.kind}
      data-path={doc.path}
      onClick={reveal}
    >
      <Icon aria-hidden="true" />
      <span>{doc.label}</span>
    </button>
  )
}
