import { Store } from 'lucide-react'
import { useEffect, useState } from 'react'
import { useIntl } from 'react-intl'
import type { AqoStatus } from '../../../bridge/records/aqo'
import { useConfig } from '../../core/config/ConfigProvider'
import { DialogDescription, DialogHeader, DialogTitle } from '../../ui/Dialog'
import { CatalogStep } from './CatalogStep'
import { ConnectStep, type MarketFields } from './ConnectStep'
import { InstalledStep } from './InstalledStep'
import { aqoMarketMessages as messages } from './messages'
import { type MarketStep, StepChips } from './StepChips'
import { useMarketConnection } from './useMarketConnection'

interface Props {
  isOpen: boolean
  /** Null while loading. */
  status: AqoStatus | null
  fields: MarketFields
  onFieldsChange: (fields: MarketFields) => void
  onClose: () => void
}

export function Market({ isOpen, status, fields, onFieldsChange, onClose }: Props) {
  const { formatMessage } = useIntl()
  const { getExtensions } = useConfig()
  const [step, setStep] = useState<MarketStep>('connect')
  const [error, setError] = useState<string>()
  const { connection, progress, isBusy, connect } = useMarketConnection({
    isOpen,
    onError: setError,
    onConnected: () => setStep('catalog'),
  })

  // Reloads the extensions, as another window may have changed them.
  useEffect(() => {
    getExtensions(true).catch((error) => console.error('Failed to load extensions:', error))
  }, [getExtensions])

  const shown = connection && step !== 'connect' ? connection : undefined
  return (
    <>
      <DialogHeader className="gap-2">
        <DialogTitle className="flex items-center gap-2">
          <Store aria-hidden className="size-5 shrink-0" />
          {formatMessage(messages.title)}
        </DialogTitle>
        <DialogDescription>{formatMessage(messages.subtitle)}</DialogDescription>
        <StepChips step={step} />
      </DialogHeader>
      {!shown && (
        <ConnectStep
          status={status}
          fields={fields}
          onFieldsChange={onFieldsChange}
          isBusy={isBusy}
          progress={progress}
          connect={connect}
          error={error}
          onError={setError}
          onClose={onClose}
        />
      )}
      {shown && step === 'catalog' && (
        <CatalogStep
          connection={shown}
          isBusy={isBusy}
          onRefresh={() => connect(shown.access)}
          error={error}
          onError={setError}
          onBack={() => setStep('connect')}
          onInstalled={() => setStep('installed')}
        />
      )}
      {shown && step === 'installed' && (
        <InstalledStep count={shown.catalog.skills.length} onClose={onClose} />
      )}
    </>
  )
}
