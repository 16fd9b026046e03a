/*
 * Chooses between three dialogs: one to create a custom provider, one to edit an existing custom
 * provider, and one to configure any other kind. All of them end in onConfigured with the
 * provider's id, which the two custom paths reach through endCustomSetup so that the key is
 * checked as well.
 */
import { useIntl } from 'react-intl'
import { requireAcceptedKey } from '../../core/providers/checkProvider'
import { createCustomProvider } from '../../core/providers/customProviders'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { CustomProviderDialog } from '../customProviders/CustomProviderDialog'
import { CustomProviderEditor } from './CustomProviderEditor'
import { providerGridMessages as messages } from './messages'
import { ProviderConfigurationModal } from './ProviderConfigurationModal'
import { useFailureToast } from './useFailureToast'

interface Props {
  provider: ProviderRecord | 'new'
  onClose: () => void
  onConfigured: (providerId: string) => void
}

/** The dialog for a card of the grid, depending on the kind of provider. */
export function ProviderSetupDialog({ provider, onClose, onConfigured }: Props) {
  const { formatMessage } = useIntl()
  const showFailure = useFailureToast()

  /** Tells of a refused key in a notice, as the saved provider can be used and corrected anyway. */
  function endCustomSetup(providerId: string) {
    // Not awaited, so onConfigured runs before the check has answered. The catch turns a late
    // rejection into a toast, which still shows once this dialog is gone.
    requireAcceptedKey(providerId).catch(showFailure)
    onConfigured(providerId)
  }

  // Must come first: it narrows the union to a record, which the next test needs to read
  // provider_type.
  if (provider === 'new')
    return (
      <CustomProviderDialog
        title={formatMessage(messages.addProviderTitle)}
        onCancel={onClose}
        onSubmit={async (payload) => {
          // The id is known only from the answer. If creating fails, the rejection goes to the
          // dialog through the returned promise and endCustomSetup is not run.
          endCustomSetup((await createCustomProvider(payload)).provider_name)
        }}
      />
    )
  if (provider.provider_type === 'Custom')
    return (
      <CustomProviderEditor
        providerId={provider.name}
        onClose={onClose}
        onConfigured={() => endCustomSetup(provider.name)}
      />
    )
  return (
    <ProviderConfigurationModal
      provider={provider}
      onClose={onClose}
      onConfigured={({ name }) => onConfigured(name)}
    />
  )
}
