/*
 * Combines the sign-in area with optional fields and the dialog's buttons. useSignInFields
 * supplies both the fields and the function that saves them, and the latter is handed to
 * SignInArea as its prepare step. The results of signing in go up to the parent: success with the
 * provider's record, failure as a translated sentence.
 */
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../core/errors'
import { Button } from '../../ui/Button'
import { DialogFooter } from '../../ui/Dialog'
import { RemoveButton } from '../../ui/RemoveButton'
import { ScrollingFields } from '../../ui/ScrollingFields'
import { DefaultProviderSetupForm } from '../setup/DefaultProviderSetupForm'
import { useSignInFields } from '../setup/useSignInFields'
import { SignInArea } from '../signIn/SignInArea'
import { providerConfigurationModalMessages as messages } from './messages'
import type { ProviderSetupProps } from './ProviderSetup'

/**
 * Adds the hint under the name browserWindowOpen, next to all the texts of the group. Built once
 * outside the component, so the object stays the same between renders.
 */
const dialogMessages = { ...messages, browserWindowOpen: messages.browserWindowHint }

/** Signs in with a provider, with fields for what that needs, such as the server's address. */
export function SignInSetup(props: ProviderSetupProps) {
  const { provider, onClose, onConfigured, onError, onRemove } = props
  const { formatMessage } = useIntl()
  // fields can be missing, in which case no form is drawn and the sign-in area stands alone.
  const { fields, saveFields } = useSignInFields(provider)

  return (
    <>
      <ScrollingFields>
        <SignInArea
          provider={provider}
          messages={dialogMessages}
          prepare={saveFields}
          onSignedIn={() => onConfigured(provider)}
          onError={(error) =>
            onError(formatMessage(messages.oauthLoginFailed, { error: getErrorMessage(error) }))
          }
        />
        {fields && <DefaultProviderSetupForm {...fields} />}
      </ScrollingFields>
      <DialogFooter>
        {provider.is_configured && (
          <RemoveButton className="sm:mr-auto" onClick={onRemove}>
            {formatMessage(messages.removeConfiguration)}
          </RemoveButton>
        )}
        <Button variant="outline" onClick={onClose}>
          {formatMessage(messages.cancel)}
        </Button>
      </DialogFooter>
    </>
  )
}
