/*
 * Asks before a configuration is deleted, or explains why it can't be. isActiveProvider switches
 * the whole view at once: the icon's colour, both texts, the label of the cancel button and
 * whether the removal is blocked. Confirming deletes the configuration first and reports to the
 * parent afterwards.
 */
import { TriangleAlert } from 'lucide-react'
import { useIntl } from 'react-intl'
import { deleteProviderConfig } from '../../core/providers/providerConfig'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { cn } from '../../ui/cn'
import { DialogDescription, DialogHeader, DialogTitle } from '../../ui/Dialog'
import { RemovalButtons } from '../customProviders/RemovalButtons'
import {
  providerSetupActionsMessages as actions,
  providerConfigurationModalMessages as messages,
} from './messages'

interface Props {
  provider: ProviderRecord
  /**
   * Decided by the caller; nothing here looks up which provider is in use. When true, the cancel
   * button reads "Ok", as closing is all that is left to do.
   */
  isActiveProvider: boolean
  onCancel: () => void
  /** Called after the configuration was deleted. */
  onRemoved: () => void
}

/** Asks for confirmation before a provider's configuration is deleted. */
export function RemovalQuestion({ provider, isActiveProvider, onCancel, onRemoved }: Props) {
  const { formatMessage } = useIntl()
  // Used for the texts alone. The deletion goes by provider.name, which identifies the provider.
  const providerName = provider.metadata.display_name
  return (
    <>
      <DialogHeader>
        <DialogTitle className="flex items-center gap-2 pr-6">
          <TriangleAlert
            className={cn(
              'size-5 shrink-0',
              isActiveProvider ? 'text-text-warning' : 'text-text-danger',
            )}
          />
          {formatMessage(messages.deleteConfigHeader, { providerName })}
        </DialogTitle>
        <DialogDescription className="pt-2">
          {formatMessage(
            isActiveProvider ? messages.cannotDeleteActive : messages.deleteConfirmation,
          )}
        </DialogDescription>
      </DialogHeader>
      <RemovalButtons
        message={formatMessage(
          isActiveProvider ? actions.cannotDeleteActive : actions.confirmDeleteMessage,
          { providerName },
        )}
        isBlocked={isActiveProvider}
        cancelLabel={formatMessage(isActiveProvider ? actions.ok : actions.cancel)}
        onCancel={onCancel}
        confirmLabel={formatMessage(actions.confirmDelete)}
        onConfirm={async () => {
          // Awaited so that onRemoved runs only after success. A rejection skips it and passes to
          // RemovalButtons through the returned promise.
          await deleteProviderConfig(provider.name)
          onRemoved()
        }}
      />
    </>
  )
}
