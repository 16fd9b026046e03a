/*
 * Draws the logo, title and description above a provider's form. It asks findSetupKind, as
 * ProviderSetup does, so that the description matches the form below.
 */
import { useIntl } from 'react-intl'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { DialogDescription, DialogHeader, DialogTitle } from '../../ui/Dialog'
import { ProviderLogo } from '../setup/ProviderLogo'
import { providerConfigurationModalMessages as messages } from './messages'
import { findSetupKind } from './setupKind'

export function SetupHeader({ provider }: { provider: ProviderRecord }) {
  const { formatMessage } = useIntl()
  const { display_name: providerName, description } = provider.metadata
  // Has one entry for each setup kind, so a new kind without an entry fails type checking at the
  // lookup. The last two use the provider's own description, which isn't translated.
  const descriptions = {
    signIn: formatMessage(messages.oauthSignInDescription, { providerName }),
    keys: formatMessage(messages.addApiKeyDescription),
    adapter: description,
    external: description,
  }
  return (
    <DialogHeader>
      <DialogTitle className="flex items-center gap-3 pr-6">
        <ProviderLogo providerName={provider.name} />
        {formatMessage(messages.configureHeader, { providerName })}
      </DialogTitle>
      <DialogDescription className="pt-2">
        {descriptions[findSetupKind(provider)]}
      </DialogDescription>
    </DialogHeader>
  )
}
