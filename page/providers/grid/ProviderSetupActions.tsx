import { useIntl } from 'react-intl'
import { Button } from '../../ui/Button'
import { RemoveButton } from '../../ui/RemoveButton'
import { providerSetupActionsMessages as messages } from './messages'

interface Props {
  /** Without keys there is nothing to submit: the provider is just switched on. */
  hasKeys: boolean
  isSaving: boolean
  onCancel: () => void
  onDelete?: () => void
}

/** The buttons of a form. */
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
