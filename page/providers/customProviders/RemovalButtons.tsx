import { Trash2, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { getErrorMessage } from '../../core/errors'
import { Button } from '../../ui/Button'
import { cn } from '../../ui/cn'
import { DialogFooter } from '../../ui/Dialog'
import { ErrorText } from '../../ui/ErrorText'

interface Props {
  message: string
  /** True while the provider is in use: the message then explains why it can't be deleted. */
  isBlocked: boolean
  cancelLabel: string
  onCancel: () => void
  confirmLabel: string
  /** If this rejects, the error is shown here. */
  onConfirm: () => Promise<void> | void
}

/** Replaces a form's buttons once the user has pressed "Delete". */
export function RemovalButtons(props: Props) {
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
        {/* The focused "Delete" button has just been removed, so move the focus here. */}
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
