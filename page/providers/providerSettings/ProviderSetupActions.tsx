/*
 * Renders the buttons of a provider form. The first main button has type submit and no click
 * handler, so it works through the form element around it, whereas cancelling and deleting go
 * through callbacks.
 */
import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { RemoveButton } from '../../ui/RemoveButton'
import { providerSetupActionsMessages as messages } from './messages'

interface Props {
  /** False for a provider without any keys, which is only switched on. */
  hasKeys: boolean
  /**
   * Disables just the submit button, which prevents a second submit during a save; the other
   * buttons stay usable.
   */
  isSaving: boolean
  onCancel: () => void
  /**
   * Leaving this out hides the delete button.
   */
  onDelete?: () => void
}

/** The buttons below a provider's form. */
export function ProviderSetupActions({ hasKeys, isSaving, onCancel, onDelete }: Props) {
  const { formatMessage } = useIntl()
  return (
    <div className="flex flex-col gap-2">
      {onDelete && (
        <RemoveButton onClick={onDelete}>{formatMessage(messages.deleteProvider)}</RemoveButton>
      )}
      <Button type="submit" disabled={isSaving}>
        {formatMessage(hasKeys ? messages.submit : messages.enableProvider)}
      </Button>
      <Button variant="outline" onClick={onCancel}>
        {formatMessage(messages.cancel)}
      </Button>
    </div>
  )
}
