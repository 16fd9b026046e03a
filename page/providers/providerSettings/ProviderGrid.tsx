import { Search } from 'lucide-react'
import { useState } from 'react'
import { useIntl } from 'react-intl'
import { useStableCallback } from '../../core/hooks/useStableCallback'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import type { SetView } from '../../shell/navigation/viewNavigator'
import { Input } from '../../ui/Input'
import { SwitchModelModal } from '../models/SwitchModelModal'
import { AddProviderCard } from './AddProviderCard'
import { arrangeProviders } from './arrangeProviders'
import { providerGridMessages as messages } from './messages'
import { ProviderCard } from './ProviderCard'
import { ProviderSetupDialog } from './ProviderSetupDialog'
import { useFailureToast } from './useFailureToast'

interface Props {
  providers: readonly ProviderRecord[]
  /** Rejects when the list can't be loaded. */
  refreshProviders: () => Promise<void>
  setView: SetView
}

/**
 * The open dialog: the configuration of a provider or, after that, the choice of one of its models.
 */
type OpenDialog = { setUp: ProviderRecord | 'new' } | { modelsOf: string }

export function ProviderGrid({ providers, refreshProviders, setView }: Props) {
  const { formatMessage } = useIntl()
  const [query, setQuery] = useState('')
  const [dialog, setDialog] = useState<OpenDialog>()
  const showFailure = useFailureToast()
  const isOpen = useStableCallback((candidate: OpenDialog) => candidate === dialog)
  const found = arrangeProviders(providers, query)

  /**
   * Closes the dialog and reloads the list. If the user has closed it before the configuration
   * ended, no model is asked for.
   */
  async function endSetup(ended: OpenDialog, configuredProvider?: string) {
    const wasOpen = isOpen(ended)
    if (wasOpen) setDialog(undefined)
    try {
      await refreshProviders()
    } catch (error) {
      showFailure(error)
      return
    }
    if (wasOpen && configuredProvider) setDialog((open) => open ?? { modelsOf: configuredProvider })
  }

  return (
    // Uses the columns of the page, to line up with its heading.
    <div className="grid grid-cols-subgrid gap-y-3">
      <div className="relative col-span-full mb-3">
        <Search className="-translate-y-1/2 pointer-events-none absolute top-1/2 left-3 size-4 text-text-quiet" />
        <Input
          type="search"
          data-testid="provider-search-input"
          aria-label={formatMessage(messages.searchPlaceholder)}
          placeholder={formatMessage(messages.searchPlaceholder)}
          value={query}
          onChange={({ target }) => setQuery(target.value)}
          className="pl-9"
        />
      </div>
      {found.map((provider) => (
        <ProviderCard
          key={provider.name}
          provider={provider}
          onConfigure={() => setDialog({ setUp: provider })}
        />
      ))}
      <AddProviderCard onClick={() => setDialog({ setUp: 'new' })} />
      {found.length === 0 && providers.length > 0 && (
        <p role="status" className="col-span-full text-center text-text-quiet">
          {formatMessage(messages.noMatch, { query: query.trim() })}
        </p>
      )}
      {dialog && 'setUp' in dialog && (
        <ProviderSetupDialog
          key={dialog.setUp === 'new' ? undefined : dialog.setUp.name}
          provider={dialog.setUp}
          onClose={() => endSetup(dialog)}
          onConfigured={(provider) => endSetup(dialog, provider)}
        />
      )}
      {dialog && 'modelsOf' in dialog && (
        <SwitchModelModal
          sessionId={null}
          initialProvider={dialog.modelsOf}
          titleOverride={formatMessage(messages.chooseModel)}
          onClose={() => setDialog(undefined)}
          setView={(view, options) => {
            setDialog(undefined)
            // "Use other provider" would open this page again and add a useless history entry.
            if (view !== 'ConfigureProviders') setView(view, options)
          }}
        />
      )}
    </div>
  )
}
