import { useIntl } from 'react-intl'
import { createCustomProvider } from '../../core/providers/customProviders'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { CustomProviderDialog } from '../customProviders/CustomProviderDialog'
import { CustomProviderEditor } from './CustomProviderEditor'
import { providerGridMessages as messages } from './messages'
import { ProviderConfigurationModal } from './ProviderConfigurationModal'

interface Props {
  provider: ProviderRecord | 'new'
  onClose: () => void
  onConfigured: (providerId: string) => void
}

/** The dialog for a card of the grid, depending on the kind of provider. */
export function ProviderSetupDialog({ provider, onClose, onConfigured }: Props) {
  const { formatMessage } = useIntl()
  if (provider === 'new')
    return (
      <CustomProviderDialog
        title={formatMessage(messages.addProviderTitle)}
        onCancel={onClose}
        onSubmit={async (payload) => {
          onConfigured((await createCustomProvider(payload)).provider_name)
        }}
      />
    )
  if (provider.provider_type === 'Custom')
    return (
      <CustomProviderEditor
        providerId={provider.name}
        onClose={onClose}
        onConfigured={() => onConfigured(provider.name)}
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
