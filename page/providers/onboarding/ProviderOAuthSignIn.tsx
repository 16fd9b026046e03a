import { getErrorMessage } from '../../core/errors'
import { useIsShown } from '../../core/hooks/useIsShown'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { DefaultProviderSetupForm } from '../setup/DefaultProviderSetupForm'
import { useSignInFields } from '../setup/useSignInFields'
import { SignInArea } from '../signIn/SignInArea'

interface Props {
  provider: ProviderRecord
  /** Receives the provider's id once the user is signed in. */
  onConfigured: (providerId: string) => Promise<void>
  onError: (message: string) => void
}

export function ProviderOAuthSignIn({ provider, onConfigured, onError }: Props) {
  const { fields, saveFields } = useSignInFields(provider)
  const isShown = useIsShown()

  return (
    <>
      {fields && <DefaultProviderSetupForm {...fields} showOptions={false} />}
      <SignInArea
        provider={provider}
        prepare={saveFields}
        // Ignored if the user has chosen another provider in the meantime.
        onSignedIn={() => (isShown.current ? onConfigured(provider.name) : undefined)}
        onError={(error) => onError(`Setup failed: ${getErrorMessage(error)}`)}
      />
    </>
  )
}
