/*
 * Asks for the values a provider needs, such as an API key, and saves them. `useKeyForm` supplies
 * the fields, the busy state and the submit handler; after saving, it calls back with the
 * provider's id. Below the fields, the form can explain how to get a key.
 */
import { ChevronRight } from 'lucide-react'
import { useId, useState } from 'react'
import { useIntl } from 'react-intl'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { Button } from '../../ui/Button'
import { cn } from '../../ui/cn'
import { DefaultProviderSetupForm } from '../setup/DefaultProviderSetupForm'
import { SecureStorageNotice } from '../setup/SecureStorageNotice'
import { SetupSteps } from '../setup/SetupSteps'
import { useKeyForm } from '../setup/useKeyForm'
import { providerConfigFormMessages as messages } from './messages'

interface Props {
  provider: ProviderRecord
  /** Receives the provider's id once its values are saved. */
  onConfigured: (providerId: string) => Promise<void>
  /** Shows an error; undefined removes it. */
  onError: (message: string | undefined) => void
}

export function ProviderApiKeyForm({ provider, onConfigured, onError }: Props) {
  const { formatMessage } = useIntl()
  // The notice about secure storage needs one key that is both required and secret. A required
  // address next to an optional secret, for instance, doesn't bring it up.
  const { config_keys: keys, setup_steps: steps } = provider.metadata
  const { fields, isBusy, submit } = useKeyForm({
    provider,
    // Returns the promise instead of dropping it, so that a key refused in `onConfigured` rejects
    // towards the hook.
    onSaved: () => onConfigured(provider.name),
    onError,
  })

  return (
    <form noValidate onSubmit={submit} className="flex flex-col gap-4">
      <DefaultProviderSetupForm {...fields} showOptions={false} />
      {keys.some(({ required, secret }) => required && secret) && <SecureStorageNotice />}
      {steps.length > 0 && <KeyHelp steps={steps} />}
      <Button type="submit" size="lg" className="w-full" disabled={isBusy}>
        {formatMessage(isBusy ? messages.configuring : messages.continue)}
      </Button>
    </form>
  )
}

function KeyHelp({ steps }: { steps: readonly string[] }) {
  const { formatMessage } = useIntl()
  // Open at first, so that the steps can be read without a click.
  const [isOpen, setIsOpen] = useState(true)
  // The steps stay in the document while they are hidden, so `aria-controls` still points to an
  // existing element.
  const id = useId()
  return (
    <div className="flex flex-col gap-2">
      <button
        type="button"
        aria-expanded={isOpen}
        aria-controls={id}
        onClick={() => setIsOpen(!isOpen)}
        className="flex cursor-pointer items-center gap-1 self-start text-sm text-text-quiet hover:text-text-primary"
      >
        <ChevronRight className={cn('size-4 transition-transform', isOpen && 'rotate-90')} />
        {formatMessage(messages.noApiKey)}
      </button>
      <div id={id} hidden={!isOpen}>
        <SetupSteps steps={steps} />
      </div>
    </div>
  )
}
