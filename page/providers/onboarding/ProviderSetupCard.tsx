/*
 * Shows one provider with the form for its kind of setup, and any error beneath it. The three
 * forms share the same callbacks: a form saves the values or signs in, then `connect` checks the
 * key and passes the id on. Errors reach the card through `onError`.
 */
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { useIsShown } from '../../core/hooks/useIsShown'
import { requireAcceptedKey } from '../../core/providers/checkProvider'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { ProviderLogo } from '../setup/ProviderLogo'
import { AcpReadinessPanel } from '../signIn/AcpReadinessPanel'
import { providerConfigFormMessages as messages } from './messages'
import { ProviderApiKeyForm } from './ProviderApiKeyForm'
import { ProviderOAuthSignIn } from './ProviderOAuthSignIn'

interface Props {
  /** Use the provider's id as `key`, so that another provider gets a fresh form. */
  provider: ProviderRecord
  /** Receives the provider's id once its key is accepted. */
  onConfigured: (providerId: string) => Promise<void>
}

/** The form that fits the way the provider is configured. */
export function ProviderSetupCard({ provider, onConfigured }: Props) {
  const { formatMessage } = useIntl()
  // Undefined means no error, which is how the forms remove an old message.
  const [error, setError] = useState<string>()
  const { display_name, description, config_keys } = provider.metadata
  // Read through `current` after the wait in `connect`, as a plain value would be the one from
  // before the wait.
  const isShown = useIsShown()

  /** Ignored if the user has chosen another provider in the meantime. */
  async function connect(providerId: string) {
    // Rejects if the key is refused, so `onConfigured` isn't reached and the default provider
    // stays as it was. The form remains for another try.
    await requireAcceptedKey(providerId)
    if (isShown.current) await onConfigured(providerId)
  }
  const form = { provider, onConfigured: connect, onError: setError }

  // The order of the cases counts. ACP comes first, even if a key has an OAuth flow. Otherwise one
  // key with such a flow is enough for the sign-in, and a provider without any, also one with no
  // keys, gets the key form.
  return (
    <section
      aria-label={display_name}
      className="flex flex-col gap-5 rounded-xl border border-border-primary p-5"
    >
      <div className="flex items-center gap-3">
        <ProviderLogo providerName={provider.name} />
        <div className="min-w-0">
          <h3 className="font-medium text-lg">{display_name}</h3>
          <p className="text-sm text-text-quiet">{description}</p>
        </div>
      </div>
      {provider.uses_acp ? (
        <AcpReadinessPanel
          {...form}
          actionLabel={formatMessage(messages.continue)}
          onConfigured={({ name }) => connect(name)}
        />
      ) : config_keys.some((key) => key.oauth_flow) ? (
        <ProviderOAuthSignIn {...form} />
      ) : (
        <ProviderApiKeyForm {...form} />
      )}
      {error && (
        <p
          role="alert"
          className="rounded-md border border-border-danger bg-background-danger/10 p-3 text-sm [overflow-wrap:anywhere]"
        >
          {error}
        </p>
      )}
    </section>
  )
}
