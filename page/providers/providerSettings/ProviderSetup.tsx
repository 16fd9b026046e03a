/*
 * Picks the form for a provider by its setup kind and renders it inside the dialog's body. Three
 * kinds are handed the props unchanged, so those forms report success, errors and removal straight
 * to the owner of the dialog. The external kind is drawn here, as it has nothing to submit: it
 * lists steps and can just be closed.
 */
import { useIntl } from 'react-intl'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { Button } from '../../ui/Button'
import { DialogFooter } from '../../ui/Dialog'
import { ScrollingFields } from '../../ui/ScrollingFields'
import { SetupSteps } from '../setup/SetupSteps'
import { AcpReadinessPanel } from '../signIn/AcpReadinessPanel'
import { KeySetup } from './KeySetup'
import { providerConfigurationModalMessages as messages } from './messages'
import { SignInSetup } from './SignInSetup'
import { findSetupKind } from './setupKind'

export interface ProviderSetupProps {
  provider: ProviderRecord
  onClose: () => void
  onConfigured: (provider: ProviderRecord) => void
  /** Shows an error; undefined removes it. */
  onError: (message: string | undefined) => void
  /** Asks whether to delete the stored configuration. */
  onRemove: () => void
}

/** The form that fits the way the provider is configured. */
export function ProviderSetup(props: ProviderSetupProps) {
  const { formatMessage } = useIntl()
  const { provider, onClose } = props
  // The cases cover the whole SetupKind union, so there is no default. With two keys, one of them
  // having oauth_flow, the result is 'signIn'; with no keys and no steps it is 'keys'.
  switch (findSetupKind(provider)) {
    case 'signIn':
      return <SignInSetup {...props} />
    case 'keys':
      return <KeySetup {...props} />
    case 'adapter':
      return (
        <AcpReadinessPanel
          {...props}
          actionLabel={formatMessage(messages.chooseModel)}
          removeLabel={formatMessage(messages.removeConfiguration)}
        />
      )
    // Reached with no keys, at least one setup step and uses_acp unset. Nothing here calls
    // onConfigured.
    case 'external':
      return (
        <>
          <ScrollingFields>
            <p className="text-sm">{formatMessage(messages.externalSetupIntro)}</p>
            <SetupSteps steps={provider.metadata.setup_steps} />
          </ScrollingFields>
          <DialogFooter>
            <Button variant="outline" onClick={onClose}>
              {formatMessage(messages.close)}
            </Button>
          </DialogFooter>
        </>
      )
  }
}
