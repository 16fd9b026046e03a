/*
 * Shows whether a provider's adapter is installed and its account connected, with the buttons that
 * fit that state. useAdapterCheck runs the checks, the first one on mount, and returns the
 * provider of the latest result, from which the panel draws everything. The button that continues
 * appears only when no check is running, the adapter is available and the connection was checked
 * without a readiness error. Errors thrown during a check go to onError and aren't drawn here.
 */
import { CircleCheck, LoaderCircle, RefreshCw, TriangleAlert } from 'lucide-react'
import { useIntl } from 'react-intl'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { Button } from '../../ui/Button'
import { RemoveButton } from '../../ui/RemoveButton'
import { SetupSteps } from '../setup/SetupSteps'
import { acpReadinessPanelMessages as messages } from './messages'
import { useAdapterCheck } from './useAdapterCheck'

interface Props {
  provider: ProviderRecord
  /** Label of the button that continues. */
  actionLabel: string
  /** Receives the provider as reloaded from the backend. */
  onConfigured: (provider: ProviderRecord) => Promise<void> | void
  /**
   * The remove button needs this label, onRemove and a provider that is already configured;
   * without one of them it isn't drawn.
   */
  removeLabel?: string
  onRemove?: () => void
  /** Shows an error; undefined removes it. */
  onError: (message: string | undefined) => void
}

/** Configures a provider that needs an ACP adapter, a separate program. */
export function AcpReadinessPanel({ actionLabel, removeLabel, onRemove, ...rest }: Props) {
  const { formatMessage } = useIntl()
  // This provider replaces the one in the props, so availability can change after a check without
  // new props from the parent.
  const { provider, isChecking, connectionChecked, readinessError, check, proceed } =
    useAdapterCheck(rest.provider, rest)
  const { is_available, is_configured, last_refresh_error, metadata } = provider
  // A check that reports "Not signed in" sets readinessError, so this is false. A new check resets
  // both values, but proceed keeps them: the connected text then stays while the buttons are
  // hidden by isChecking.
  const isReady = connectionChecked && !readinessError

  return (
    <div className="flex flex-col gap-4 text-sm">
      <div
        role="status"
        className="flex flex-col gap-1.5 rounded-md border border-border-primary p-3 [overflow-wrap:anywhere]"
      >
        <AdapterStatus isChecking={isChecking} isFound={is_available} />
        {isReady && <p>{formatMessage(messages.connected)}</p>}
        {!isChecking && is_available && !connectionChecked && !readinessError && (
          <p className="text-text-quiet">{formatMessage(messages.connectionNotChecked)}</p>
        )}
        {readinessError && (
          <div className="text-text-danger">
            <p>{readinessError}</p>
            <p>{formatMessage(messages.authenticationHelp)}</p>
          </div>
        )}
        {isReady && last_refresh_error && (
          <p className="rounded bg-background-warning/25 px-2 py-1">{last_refresh_error}</p>
        )}
      </div>
      {(!is_available || readinessError) && metadata.setup_steps.length > 0 && (
        <SetupSteps steps={metadata.setup_steps} />
      )}
      <div className="flex flex-wrap justify-end gap-2">
        {is_configured && onRemove && removeLabel && (
          <RemoveButton className="mr-auto" onClick={onRemove}>
            {removeLabel}
          </RemoveButton>
        )}
        {!isChecking && (
          <Button variant="outline" onClick={() => check()}>
            <RefreshCw />
            {formatMessage(messages.checkAgain)}
          </Button>
        )}
        {!isChecking && is_available && isReady && <Button onClick={proceed}>{actionLabel}</Button>}
      </div>
    </div>
  )
}

function AdapterStatus({ isChecking, isFound }: { isChecking: boolean; isFound: boolean }) {
  const { formatMessage } = useIntl()
  // isChecking is tested first because isFound still belongs to the earlier result while a check
  // runs. Each `as const` makes its array a tuple, so that Icon, look and text keep separate
  // types.
  const [Icon, look, text] = isChecking
    ? ([LoaderCircle, 'animate-spin text-text-quiet', messages.checking] as const)
    : isFound
      ? ([CircleCheck, 'text-text-success', messages.adapterFound] as const)
      : ([TriangleAlert, 'text-text-warning', messages.adapterNotFound] as const)
  return (
    <p className="flex items-center gap-2 font-medium">
      <Icon aria-hidden className={`size-4 shrink-0 ${look}`} />
      {formatMessage(text)}
    </p>
  )
}
