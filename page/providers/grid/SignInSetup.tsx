/*
 * Lets the user sign in to a provider and, if it has other settings, shows a form for them below.
 * The typed values live here, because the form edits them and the sign-in area gets a function
 * that saves them. A successful sign-in reports the original provider to the caller, and a failed
 * one is passed on as a translated message. A provider that is already configured can also be
 * removed.
 */
import { useMemo, useState } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../core/errors'
import { Button } from '../../ui/Button'
import { DialogFooter } from '../../ui/Dialog'
import { RemoveButton } from '../../ui/RemoveButton'
import { ScrollingFields } from '../../ui/ScrollingFields'
import { type ConfigValues, valuesToSave } from '../setup/configValues'
import { DefaultProviderSetupForm } from '../setup/DefaultProviderSetupForm'
import { saveProviderConfigValues } from '../setup/saveProviderConfigValues'
import { SignInArea } from '../signIn/SignInArea'
import { providerConfigurationModalMessages as messages } from './messages'
import type { ProviderSetupProps } from './ProviderSetup'

/**
 * The sign-in area gets the text of browserWindowHint under the key browserWindowOpen.
 */
const signInMessages = { ...messages, browserWindowOpen: messages.browserWindowHint }

/** A sign-in, with fields for what the provider needs to know before, such as its address. */
export function SignInSetup(props: ProviderSetupProps) {
  const { provider, onClose, onConfigured, onError, onRemove } = props
  const { formatMessage } = useIntl()
  const [configValues, setConfigValues] = useState<ConfigValues>({})
  // Leaves out the keys marked with oauth_flow, so the form neither shows nor saves them. This is
  // a copy, as the provider belongs to the caller, whose callbacks still get the full one.
  const withFormKeys = useMemo(() => {
    const config_keys = provider.metadata.config_keys.filter((key) => !key.oauth_flow)
    return { ...provider, metadata: { ...provider.metadata, config_keys } }
  }, [provider])

  async function saveFormKeys() {
    const values = valuesToSave(configValues)
    // Without values there is nothing to store, so a provider without extra fields makes no save
    // request.
    if (Object.keys(values).length > 0) await saveProviderConfigValues(withFormKeys, values)
  }

  return (
    <>
      <ScrollingFields>
        <SignInArea
          provider={provider}
          messages={signInMessages}
          prepare={saveFormKeys}
          onSignedIn={() => onConfigured(provider)}
          onError={(error) =>
            onError(formatMessage(messages.oauthLoginFailed, { error: getErrorMessage(error) }))
          }
        />
        {withFormKeys.metadata.config_keys.length > 0 && (
          <DefaultProviderSetupForm
            provider={withFormKeys}
            configValues={configValues}
            setConfigValues={setConfigValues}
          />
        )}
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
