import { TriangleAlert } from 'lucide-react'
import type { ComponentProps } from 'react'
import { useIntl } from 'react-intl'
import type { ConversationActions, RegenerateTarget } from '../conversationActions'
import { qemMessageMessages as messages } from './messages'

function Notice({ children, ...rest }: ComponentProps<'p'>) {
  return (
    <p className="flex gap-2 text-text-secondary text-xs leading-5" {...rest}>
      <TriangleAlert className="mt-0.5 size-4 shrink-0 text-yellow-600 dark:text-yellow-400" />
      <span>{children}</span>
    </p>
  )
}

/** Notice that the reply was cut off at the model's output limit. */
export const OutputLimitNotice = ({ hasContent }: { hasContent: boolean }) => (
  <Notice>
    {hasContent
      ? "Response reached the model's output-token limit and may be incomplete."
      : "Response reached the model's output-token limit before returning content."}
  </Notice>
)

interface Props extends Pick<ConversationActions, 'onRegenerate'> {
  regenerateTarget: RegenerateTarget | undefined
}

/** Notice that the turn ended without a reply. */
export function SilentTurnNotice({ regenerateTarget, onRegenerate }: Props) {
  const { formatMessage } = useIntl()
  return (
    <Notice data-testid="silent-turn-notice">
      {formatMessage(messages.silentTurnNotice)}
      {regenerateTarget && (
        <>
          {' '}
          <button
            type="button"
            data-testid="silent-turn-retry"
            onClick={() => onRegenerate(regenerateTarget)}
            className="cursor-pointer whitespace-nowrap underline underline-offset-2 hover:text-text-primary"
          >
            {formatMessage(messages.silentTurnRetry)}
          </button>
        </>
      )}
    </Notice>
  )
}
