import { requireAcceptedKey } from '../../core/providers/checkProvider'
import { ScrollingFields } from '../../ui/ScrollingFields'
import { DefaultProviderSetupForm } from '../setup/DefaultProviderSetupForm'
import { SecureStorageNotice } from '../setup/SecureStorageNotice'
import { useKeyForm } from '../setup/useKeyForm'
import type { ProviderSetupProps } from './ProviderSetup'
import { ProviderSetupActions } from './ProviderSetupActions'

export function KeySetup({
  provider,
  onClose,
  onConfigured,
  onError,
  onRemove,
}: ProviderSetupProps) {
  const keys = provider.metadata.config_keys
  const { fields, isBusy, submit } = useKeyForm({
    provider,
    async onSaved() {
      await requireAcceptedKey(provider.name)
      onConfigured(provider)
    },
    onError,
  })

  return (
    <form noValidate onSubmit={submit} className="flex min-h-0 flex-col gap-4">
      <ScrollingFields>
        <DefaultProviderSetupForm {...fields} />
        {keys.length > 0 && <SecureStorageNotice />}
      </ScrollingFields>
      <ProviderSetupActions
        hasKeys={keys.length > 0}
        isSaving={isBusy}
        onCancel={onClose}
        onDelete={provider.is_configured ? onRemove : undefined}
      />
    </form>
  )
}
