import type { ReactNode } from 'react'
import { useIntl } from 'react-intl'
import { Button, type ButtonProps } from './Button'
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from './Dialog'
import { confirmationModalMessages as messages } from './messages'

interface Props {
  isOpen: boolean
  title: string
  message: string
  detail?: ReactNode
  onConfirm: () => void
  onCancel: () => void
  confirmLabel?: string
  cancelLabel?: string
  isSubmitting?: boolean
  confirmVariant?: ButtonProps['variant']
}

export function ConfirmationModal({
  isOpen,
  title,
  message,
  detail,
  onConfirm,
  onCancel,
  confirmLabel,
  cancelLabel,
  isSubmitting = false,
  confirmVariant = 'default',
}: Props) {
  const { formatMessage } = useIntl()
  return (
    <Dialog open={isOpen} onOpenChange={(open) => !open && onCancel()}>
      <DialogContent className="flex max-h-[85vh] flex-col sm:max-w-[425px]">
        <DialogHeader className="pr-6">
          <DialogTitle>{title}</DialogTitle>
          <DialogDescription>{message}</DialogDescription>
        </DialogHeader>
        {detail && (
          <div className="thin-scrollbar min-h-0 overflow-y-auto text-sm text-text-quiet [overflow-wrap:anywhere]">
            {detail}
          </div>
        )}
        <DialogFooter>
          <Button variant="outline" onClick={onCancel} disabled={isSubmitting}>
            {cancelLabel ?? formatMessage(messages.defaultCancel)}
          </Button>
          <Button variant={confirmVariant} onClick={onConfirm} disabled={isSubmitting}>
            {isSubmitting
              ? formatMessage(messages.processing)
              : (confirmLabel ?? formatMessage(messages.defaultConfirm))}
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
