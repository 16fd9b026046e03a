import { useIntl } from 'react-intl'
import * as buildSettings from '../../../bridge/buildSettings'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { ExternalLink } from '../setup/ExternalLink'
import { ChoiceCard } from './ChoiceCard'
import { providerSelectorMessages as messages } from './messages'

const apiKeyPage = new URL('/api_keys', buildSettings.recommendedProviderSite).href

interface Props {
  provider: ProviderRecord
  isChosen: boolean
  onChoose: () => void
}

/** The recommended provider, for users who have no account with any. */
export function RecommendedCard({ provider: { metadata }, isChosen, onChoose }: Props) {
  const { formatMessage } = useIntl()
  return (
    <ChoiceCard
      testId="onboarding-recommended-provider"
      title={formatMessage(messages.recommendedTitle, { provider: metadata.display_name })}
      description={formatMessage(messages.recommendedDescription, {
        model: metadata.default_model,
      })}
      isChosen={isChosen}
      onChoose={onChoose}
      badge={
        <span className="shrink-0 rounded-full bg-background-inverse px-2 py-0.5 text-text-inverse text-xs">
          {formatMessage(messages.recommendedBadge)}
        </span>
      }
    >
      <ExternalLink href={apiKeyPage} className="relative z-10 mt-1 self-start text-sm">
        {formatMessage(messages.recommendedLink)} ↗
      </ExternalLink>
    </ChoiceCard>
  )
}
