import type { IntlShape } from 'react-intl'
import type { ChatMessage } from '../../../core/chat/chatMessage'
import { getPredefinedModelAlias } from '../../../core/providers/predefinedModels'
import { progressiveMessageListMessages as messages } from './messages'

/** Model that wrote a reply, if the backend reported it. */
export const getResolvedModel = ({ role, metadata }: ChatMessage): string | null =>
  (role === 'assistant' && metadata.userVisible && metadata.inference?.resolvedModel) || null

/** Notice above a reply that another model has written than the reply before. */
export function describeModelChange(
  reply: ChatMessage,
  previousModel: string | null,
  { formatMessage }: IntlShape,
): string | undefined {
  const currentModel = getResolvedModel(reply)
  if (!previousModel || !currentModel || previousModel === currentModel) return undefined
  return formatMessage(messages.modelChanged, {
    previousModel: getPredefinedModelAlias(previousModel),
    currentModel: getPredefinedModelAlias(currentModel),
  })
}
