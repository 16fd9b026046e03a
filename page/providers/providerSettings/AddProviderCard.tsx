import { Plus } from 'lucide-react'
import { useIntl } from 'react-intl'
import { CardContainer } from './CardContainer'
import { providerGridMessages as messages } from './messages'

export function AddProviderCard({ onClick }: { onClick: () => void }) {
  const { formatMessage } = useIntl()
  return (
    <CardContainer testId="add-custom-provider-card" borderStyle="dashed" onClick={onClick}>
      <button
        type="button"
        className="-m-3 flex flex-1 cursor-pointer flex-col items-center justify-center gap-1 rounded-xl p-3"
      >
        <Plus className="mb-1 size-6 text-text-quiet" />
        <span className="font-medium text-sm">{formatMessage(messages.addProvider)}</span>
        <span className="text-text-quiet text-xs">
          {formatMessage(messages.fromTemplateOrManual)}
        </span>
      </button>
    </CardContainer>
  )
}
