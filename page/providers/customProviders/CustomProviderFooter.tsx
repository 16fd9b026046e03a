/*
 * Renders the bottom of the provider form, which is either the usual row of buttons or the
 * confirmation of a deletion. Saving happens through a submit button, so the footer has to be
 * rendered inside the form it belongs to. Deleting doesn't involve the form and calls `onDelete`
 * directly.
 */
import { type ReactNode, useState } from 'react'
import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { DialogFooter } from '../../ui/Dialog'
import { RemoveButton } from '../../ui/RemoveButton'
import { customProviderFormMessages as messages } from './messages'
import { RemovalButtons } from './RemovalButtons'

interface Props {
  isEdit: boolean
  isActiveProvider: boolean
  isSaving: boolean
  onDelete?: () => Promise<void> | void
  cancelButton: ReactNode
}

export function CustomProviderFooter(props: Props) {
  const { formatMessage } = useIntl()
  const { isEdit, isActiveProvider, isSaving, onDelete, cancelButton } = props
  const [isDeleting, setIsDeleting] = useState(false)

  // A provider in use gets an explanation and a blocked confirmation in place of the question. If
  // `onDelete` is no longer passed, the usual buttons come back.
  if (isDeleting && onDelete)
    return (
      <RemovalButtons
        message={formatMessage(
          isActiveProvider ? messages.cannotDeleteActive : messages.deleteConfirmation,
        )}
        isBlocked={isActiveProvider}
        cancelLabel={formatMessage(messages.cancel)}
        onCancel={() => setIsDeleting(false)}
        confirmLabel={formatMessage(messages.confirmDelete)}
        onConfirm={onDelete}
      />
    )
  return (
    <DialogFooter>
      {isEdit && onDelete && (
        <RemoveButton className="sm:mr-auto" onClick={() => setIsDeleting(true)}>
          {formatMessage(messages.deleteProvider)}
        </RemoveButton>
      )}
      {cancelButton}
      <Button type="submit" disabled={isSaving}>
        {formatMessage(isEdit ? messages.updateProvider : messages.createProvider)}
      </Button>
    </DialogFooter>
  )
}
