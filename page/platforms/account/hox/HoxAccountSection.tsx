/*
 * Shows the card for the Hox connection, with a skeleton until the stored settings are there. The
 * `site` parameter of the page's address gives a preset, which is also the key: another preset
 * remounts `HoxConnection` and so drops the typed values and the last outcome.
 */
import { useIntl } from 'react-intl'
import { useSearchParams } from 'react-router'
import { usePlatformMode } from '../../../core/session/platformMode'
import { Skeleton } from '../../../ui/Skeleton'
import { TitledCard } from '../../../ui/TitledCard'
import { HoxConnection } from './HoxConnection'
import { hoxAccountMessages as messages } from './messages'
import { toPresetSite } from './siteAddress'

/** Connects the application to a Hox site, whose agent then answers in new windows. */
export function HoxAccountSection() {
  const { formatMessage } = useIntl()
  const { config } = usePlatformMode()
  const preset = toPresetSite(useSearchParams()[0].get('site'))
  return (
    <TitledCard
      title={formatMessage(messages.title)}
      description={formatMessage(messages.description)}
    >
      {config ? (
        <HoxConnection key={preset} config={config} preset={preset} />
      ) : (
        <Skeleton className="h-80" />
      )}
    </TitledCard>
  )
}
