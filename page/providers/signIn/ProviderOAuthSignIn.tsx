/*
 * Adapts SignInArea to callers that want the provider's name on success and a finished text on
 * failure. A rejected onConfigured is reported through onError too, as SignInArea awaits it.
 */
import { getErrorMessage } from '../../core/errors'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { SignInArea } from './SignInArea'

interface Props {
  provider: ProviderRecord
  /** Told the provider's id once the user is signed in. */
  onConfigured: (providerId: string) => Promise<void>
  onError: (message: string) => void
}

export const ProviderOAuthSignIn = ({ provider, onConfigured, onError }: Props) => (
  <SignInArea
    provider={provider}
    onSignedIn={() => onConfigured(provider.name)}
    onError={(error) => onError(`Setup failed: ${getErrorMessage(error)}`)}
  />
)
