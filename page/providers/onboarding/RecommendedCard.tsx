/*
 * Presents the recommended provider as a ChoiceCard with a badge and a link to the page where an
 * API key is created. The names of the provider and its model come from the loaded metadata, the
 * link from the fixed `recommendedProvider`.
 */
import { useIntl } from 'react-intl'
import type { ProviderRecord } from '../../core/providers/providerRecord'
import { ExternalLink } from '../setup/ExternalLink'
import { ChoiceCard } from './ChoiceCard'
import { providerSelectorMessages as messages } from './messages'
import { recommendedProvider } from './recommendedProvider'

interface Props {
  provider: ProviderRecord
  isChosen: boolean
  onChoose: () => void
}

export function RecommendedCard({ provider: { metadata }, isChosen, onChoose }: Props) {
  const { formatMessage } = useIntl()
  // The link needs `relative z-10` to lie above the area of the card's button. Without it, a click
  // on the link would choose the card.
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
      <ExternalLink
        href={recommendedProvider.apiKeyPage}
        className="relative z-10 mt-1 self-start text-sm"
      >
        {formatMessage(messages.recommendedLink)} ↗
      </ExternalLink>
    </ChoiceCard>
  )
}
