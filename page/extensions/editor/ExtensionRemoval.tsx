import { Trash2, TriangleAlert } from 'lucide-react'
import { useIntl } from 'react-intl'
import { useFailingAction } from '../../core/useFailingAction'
import { Button } from '../../ui/Button'
import { DialogDescription, DialogFooter, DialogHeader, DialogTitle } from '../../ui/Dialog'
import { extensionModalMessages as messages } from './messages'

interface Props {
  name: string
  onCancel: () => void
  onConfirm: () => Promise<void>
}

/** Stands in the place of the form when the user wants to delete what it shows. */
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
        {/* The button that led here is gone, and with it the focus. */}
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
