/*
 * Shows a template's capabilities as a row of small labels, taken over all of its models in use
 * together.
 */
import { useIntl } from 'react-intl'
import type { ProviderCatalogTemplate } from '../../../protocol/records/providerCatalog'
import { customProviderFormMessages as messages } from './messages'
import { modelsInUse } from './providerDraft'

const labels = {
  toolCall: messages.toolCalling,
  reasoning: messages.reasoning,
  attachment: messages.attachments,
}
/**
 * Sets the order of the labels on screen. A new name here also needs an entry in labels, which is
 * indexed by it.
 */
const capabilities = ['toolCall', 'reasoning', 'attachment'] as const

/** Lists each capability that at least one of the template's models has. */
export function ModelCapabilities({ template }: { template: ProviderCatalogTemplate }) {
  const { formatMessage } = useIntl()
  const models = modelsInUse(template)
  // One model is enough. If one has only toolCall and another only reasoning, both labels appear,
  // although neither model has both. With no models the list is empty.
  const offered = capabilities.filter((name) => models.some((model) => model.capabilities[name]))
  return (
    <ul className="flex flex-wrap gap-1.5 text-xs">
      {offered.map((name) => (
        <li key={name} className="rounded-full bg-background-secondary px-2 py-0.5">
          {formatMessage(labels[name])}
        </li>
      ))}
    </ul>
  )
}
