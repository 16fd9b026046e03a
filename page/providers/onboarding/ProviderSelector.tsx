/*
 * Lets the user pick a provider to set up: the recommended one, one from a searchable list, or a
 * custom one added in a dialog. The options are loaded once on mount, and the cards and the list
 * share one selection. A selected provider gets its own setup card below. Each path ends in
 * `onConfigured`, for custom providers after their key has been checked.
 */
import { Plus } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import { getErrorMessage } from '../../core/errors'
import { useStableCallback } from '../../core/hooks/useStableCallback'
import { requireAcceptedKey } from '../../core/providers/checkProvider'
import {
  type CustomProviderPayload,
  createCustomProvider,
} from '../../core/providers/customProviders'
import { getProvider, listSetupOrConfiguredProviders } from '../../core/providers/providers'
import { Button } from '../../ui/Button'
import { Skeleton } from '../../ui/Skeleton'
import { StyledSelect } from '../../ui/StyledSelect'
import { showErrorToast } from '../../ui/toasts/showToast'
import { CustomProviderDialog } from '../customProviders/CustomProviderDialog'
import { ChoiceCard } from './ChoiceCard'
import { providerSelectorMessages as messages } from './messages'
import { ProviderSetupCard } from './ProviderSetupCard'
import { matchesSearch, type ProviderOption, toProviderOptions } from './providerOptions'
import { RecommendedCard } from './RecommendedCard'
import { recommendedProvider } from './recommendedProvider'

interface Props {
  /** Receives the id of the configured provider. */
  onConfigured: (providerId: string) => Promise<void>
  onFirstSelection?: () => void
}

export function ProviderSelector({ onConfigured, onFirstSelection }: Props) {
  const { formatMessage } = useIntl()
  /** Undefined until they are loaded; empty if that failed. */
  const [options, setOptions] = useState<ProviderOption[]>()
  // Kept apart from `selected`, because the list can be open with nothing chosen, as after a click
  // on the general card or after clearing the list. It never goes back to false.
  const [isConnecting, setIsConnecting] = useState(false)
  const [selected, setSelected] = useState<ProviderOption | null>(null)
  const [isAdding, setIsAdding] = useState(false)
  // `add` keeps running after the dialog is closed, and the `isAdding` it captured would still be
  // true then. This callback reads the current value.
  const isStillAdding = useStableCallback(() => isAdding)
  // Undefined while loading and when the list lacks this provider; its card is left out then. It
  // is the same object as in `options`, so comparing it with `selected` by identity works.
  const recommended = options?.find(({ value }) => value === recommendedProvider.id)

  useEffect(() => {
    listSetupOrConfiguredProviders().then(
      (providers) => setOptions(toProviderOptions(providers)),
      (error) => {
        console.error('Failed to fetch providers:', error)
        showErrorToast({ msg: getErrorMessage(error) })
        // An empty list ends the loading state, and a custom provider can still be added.
        setOptions([])
      },
    )
  }, [])

  // Runs `onFirstSelection` on each call, so the receiver has to bear repeats; WelcomeScreen sets
  // the same flag again. The option is null when the general card is clicked before anything is
  // selected.
  function choose(option: ProviderOption | null) {
    setIsConnecting(true)
    setSelected(option)
    onFirstSelection?.()
  }

  /** The dialog stays open while the provider is checked, unless the user closes it. */
  async function add(payload: CustomProviderPayload) {
    // Errors from creating or reading the provider aren't caught here. They reject to the dialog,
    // which stays open.
    const { provider_name } = await createCustomProvider(payload)
    const [added] = toProviderOptions([await getProvider(provider_name)])
    // Listed before the check, so that the provider can be chosen even if the user closes the
    // dialog while the check is slow. The default value covers a list that isn't loaded yet.
    if (added) setOptions((others = []) => [...others, added])
    try {
      await requireAcceptedKey(provider_name)
      // If the dialog was closed during the check, the provider stays in the list but doesn't
      // become the default.
      if (isStillAdding()) await onConfigured(provider_name)
    } catch (error) {
      // Someone who closed the dialog has moved on, so a late error neither shows a toast nor
      // changes the selection.
      if (!isStillAdding()) return
      // Saving again would add a second provider, so open the new one's own form.
      setIsAdding(false)
      showErrorToast({ msg: getErrorMessage(error) })
      if (added) choose(added)
    }
  }

  return (
    <div className="flex flex-col gap-3">
      {/* As high as the recommended provider's card, to avoid a layout shift. */}
      {!options && <Skeleton className="h-32.5 rounded-xl" />}
      {recommended && (
        <RecommendedCard
          provider={recommended.provider}
          isChosen={isConnecting && selected === recommended}
          onChoose={() => choose(recommended)}
        />
      )}
      <ChoiceCard
        title={formatMessage(messages.connectProvider)}
        description={formatMessage(messages.connectProviderDescription)}
        isChosen={isConnecting}
        onChoose={() => choose(selected)}
      />
      {isConnecting && (
        <>
          <StyledSelect
            autoFocus
            isClearable
            blurInputOnSelect={false}
            aria-label={formatMessage(messages.selectProvider)}
            placeholder={formatMessage(messages.selectProvider)}
            isLoading={!options}
            options={options}
            filterOption={matchesSearch}
            value={selected}
            onChange={(option) => (option ? choose(option) : setSelected(null))}
          />
          <Button
            variant="link"
            className="h-auto self-start px-0 py-1"
            onClick={() => setIsAdding(true)}
          >
            <Plus />
            {formatMessage(messages.addCustomProvider)}
          </Button>
          {selected === recommended && recommended && (
            <p className="text-sm text-text-quiet">
              {formatMessage(messages.recommendedSelectedHint, {
                model: recommended.provider.metadata.default_model,
              })}
            </p>
          )}
          {selected && (
            <ProviderSetupCard
              key={selected.value}
              provider={selected.provider}
              onConfigured={onConfigured}
            />
          )}
        </>
      )}
      {isAdding && (
        <CustomProviderDialog
          title={formatMessage(messages.addCustomProviderTitle)}
          onCancel={() => setIsAdding(false)}
          onSubmit={add}
        />
      )}
    </div>
  )
}
