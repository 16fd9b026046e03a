/*
 * Signs the user in to a provider, after saving the fields that the sign-in may need. SignInArea
 * runs the flow; its outcome goes to `onConfigured` or `onError`.
 */
import { getErrorMessage } from '../../core/errors'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { DefaultProviderSetupForm } from '../setup/DefaultProviderSetupForm'
import { useSignInFields } from '../setup/useSignInFields'
import { SignInArea } from '../signIn/SignInArea'

interface Props {
  provider: ProviderRecord
  /** Receives the provider's id once the user is signed in. */
  onConfigured: (providerId: string) => Promise<void>
  /** Shows an error; undefined removes it. */
  onError: (message: string | undefined) => void
}

export function ProviderOAuthSignIn({ provider, onConfigured, onError }: Props) {
  const { fields, saveFields } = useSignInFields(provider)

  return (
    <>
      {fields && <DefaultProviderSetupForm {...fields} showOptions={false} />}
      <SignInArea
        provider={provider}
        prepare={() => {
          // Removes the message of an earlier attempt before a new one starts. The promise is
          // returned so that SignInArea can wait for the fields to be saved.
          onError(undefined)
          return saveFields()
        }}
        onSignedIn={() => onConfigured(provider.name)}
        onError={(error) => onError(`Setup failed: ${getErrorMessage(error)}`)}
      />
    </>
  )
}
