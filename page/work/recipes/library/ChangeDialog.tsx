import type { FormEvent, ReactNode } from 'react'
import { useIntl } from 'react-intl'
import { useFailingAction } from '../../../core/hooks/useFailingAction'
import { Button } from '../../../ui/Button'
import { Dialog, DialogContent, DialogFooter, DialogHeader, DialogTitle } from '../../../ui/Dialog'
import { recipesViewMessages as messages } from './messages'

interface Props {
  title: string
  children: ReactNode
  canSave?: boolean
  /** Saves the change. On rejection the dialog stays open and shows the error. */
  onSave: () => Promise<void>
  onClose: () => void
  removeLabel: string
  /** Removes the setting. Undefined when there is nothing to remove. */
  onRemove?: () => Promise<void>
}

/** Dialog that changes one setting of a saved recipe. Open while mounted. */
export function ChangeDialog(props: Props) {
  const { title, children, canSave = true, onSave, onClose, removeLabel, onRemove } = props
  const { formatMessage } = useIntl()
  const { run, isRunning, failure } = useFailingAction()
  function submit(event: FormEvent) {
    event.preventDefault()
    if (canSave && !isRunning) void run(onSave)
  }
  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent aria-describedby={undefined}>
        <form noValidate onSubmit={submit} className="flex flex-col gap-4">
          <DialogHeader>
            <DialogTitle>{title}</DialogTitle>
          </DialogHeader>
          {children}
          {failure}
          <DialogFooter>
            {onRemove && (
              <Button
                variant="outline"
                className="sm:mr-auto"
                disabled={isRunning}
                onClick={() => run(onRemove)}
              >
                {removeLabel}
              </Button>
            )}
            <Button variant="outline" onClick={onClose}>
              {formatMessage(messages.cancel)}
            </Button>
            <Button type="submit" disabled={!canSave || isRunning}>
              {formatMessage(messages.save)}
            </Button>
          </DialogFooter>
        </form>
      </DialogContent>
    </Dialog>
  )
}
