/*
 * Shows the provider page: a back button and a title above either a loading note or the grid of
 * providers. The list comes from useSetupProviders, and the grid gets it together with the
 * function that reloads it, so a change made from the grid can bring the page up to date. The page
 * keeps no state of its own; leaving it is left to onClose.
 */
import { useIntl } from 'react-intl'
import { BackButton } from '../../shell/navigation/BackButton'
import { useNavigation } from '../../shell/navigation/viewNavigator'
import { ScreenTitle } from '../../ui/ScreenTitle'
import { ScrollArea } from '../../ui/ScrollArea'
import { providerSettingsMessages as messages } from './messages'
import { ProviderGrid } from './ProviderGrid'
import { useSetupProviders } from './useSetupProviders'

/** The page on which providers are configured and removed. */
export function ProviderSettings({ onClose }: { onClose: () => void }) {
  const { formatMessage } = useIntl()
  const setView = useNavigation()
  // isLoading is true until the first load settles and never returns to true, so a refresh keeps
  // the grid mounted. After a failed first load the grid appears with an empty list.
  const { providers, isLoading, refreshProviders } = useSetupProviders()
  return (
    <ScrollArea className="h-full bg-background-primary">
      <div className="mx-auto grid max-w-6xl grid-cols-[repeat(auto-fill,200px)] justify-center gap-x-3 gap-y-6 px-8 pt-14 pb-16 *:col-span-full">
        <BackButton variant="ghost" className="-ml-4 justify-self-start" onClick={onClose} />
        <ScreenTitle data-testid="provider-selection-heading">
          {formatMessage(messages.configurationSettings)}
        </ScreenTitle>
        {isLoading ? (
          <p role="status" className="py-16 text-center text-text-quiet">
            {formatMessage(messages.loadingProviders)}
          </p>
        ) : (
          <ProviderGrid
            providers={providers}
            refreshProviders={refreshProviders}
            setView={setView}
          />
        )}
      </div>
    </ScrollArea>
  )
}
