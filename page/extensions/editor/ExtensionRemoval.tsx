import { Trash2, TriangleAlert } from 'lucide-react'
import { useIntl } from 'react-intl'
import { useFailingAction } from '../../core/hooks/useFailingAction'
import { Button } from '../../ui/Button'
import { DialogDescription, DialogFooter, DialogHeader, DialogTitle } from '../../ui/Dialog'
import { extensionModalMessages as messages } from './messages'

interface Props {
  name: string
  onCancel: () => void
  onConfirm: () => Promise<void>
}

/** Asks for confirmation before deleting, in place of the form. */
export function ExtensionRemoval({ name, onCancel, onConfirm }: Props) {
  const { formatMessage } = useIntl()
  const { run, isRunning, failure } = useFailingAction()
  return (
    <>
      <DialogHeader>
        <DialogTitle className="flex items-center gap-2 pr-6 [overflow-wrap:anywhere]">
          <TriangleAlert className="size-5 shrink-0 text-text-danger" />
          {formatMessage(messages.deleteExtensionTitle, { name })}
        </DialogTitle>
        <DialogDescription>{formatMessage(messages.deleteDescription)}</DialogDescription>
      </DialogHeader>
      {failure}
      <DialogFooter>
        {/* Takes the focus, which was on a button of the replaced form. */}
        <Button autoFocus variant="outline" onClick={onCancel}>
          {formatMessage(messages.cancel)}
        </Button>
        <Button variant="destructive" disabled={isRunning} onClick={() => run(onConfirm)}>
          <Trash2 />
          {formatMessage(messages.confirmRemoval)}
        </Button>
      </DialogFooter>
    </>
  )
}
