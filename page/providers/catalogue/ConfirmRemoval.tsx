import { Trash2, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { getErrorMessage } from '../../core/errors'
import { Button } from '../../ui/Button'
import { cn } from '../../ui/cn'
import { DialogFooter } from '../../ui/Dialog'
import { ErrorText } from '../../ui/ErrorText'

interface Props {
  message: string
  /** The provider is in use: there is nothing to confirm, only to read. */
  isBlocked: boolean
  cancelLabel: string
  onCancel: () => void
  confirmLabel: string
  /** A rejection is shown here. */
  onConfirm: () => Promise<void> | void
}

/** Stands where the buttons of a form were when the user wants to delete what it shows. */
export function ConfirmRemoval(props: Props) {
  const { message, isBlocked, cancelLabel, onCancel, confirmLabel, onConfirm } = props
  const [isRemoving, setIsRemoving] = useState(false)
  const [error, setError] = useState<string>()

  async function confirm() {
    setIsRemoving(true)
    setError(undefined)
    try {
      await onConfirm()
    } catch (error) {
      setError(getErrorMessage(error))
    } finally {
      setIsRemoving(false)
    }
  }

  return (
    <div className="flex flex-col gap-4">
      <p
        role="alert"
        className={cn(
          'flex gap-3 rounded-md border p-3 text-sm',
          isBlocked
            ? 'border-border-warning bg-background-warning/10'
            : 'border-border-danger bg-background-danger/10',
        )}
      >
        {isBlocked && <TriangleAlert className="mt-0.5 size-4 shrink-0" />}
        {message}
      </p>
      {error && <ErrorText>{error}</ErrorText>}
      <DialogFooter>
        {/* The button that led here is gone, and with it the focus. */}
        <Button autoFocus variant="outline" onClick={onCancel}>
          {cancelLabel}
        </Button>
        {!isBlocked && (
          <Button variant="destructive" disabled={isRemoving} onClick={confirm}>
            <Trash2 />
            {confirmLabel}
          </Button>
        )}
      </DialogFooter>
    </div>
  )
}
