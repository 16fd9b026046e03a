import { useIntl } from 'react-intl'
import type { findToolConfirmationRequest } from '../../../core/chat/messages'
import { getToolTitle } from '../toolNames'
import { ApprovalPrompt } from './ApprovalPrompt'
import { CallInFull } from './CallInFull'
import { toolConfirmationMessages as messages } from './messages'
import { ToolApprovalButtons } from './ToolApprovalButtons'

interface Props {
  sessionId: string
  actionRequiredContent: NonNullable<ReturnType<typeof findToolConfirmationRequest>>
}

/** Asks about a tool call that the conversation doesn't show. */
export function ToolConfirmationCard({ sessionId, actionRequiredContent }: Props) {
  const { formatMessage } = useIntl()
  const { data } = actionRequiredContent
  const question = data.prompt
    ? messages.allowToolCallWithName
    : messages.qemWouldLikeToCallWithName
  return (
    <section className="overflow-hidden rounded-lg border border-border-primary text-sm">
      <header className="bg-background-secondary px-4 py-2 font-medium">
        {formatMessage(question, { toolName: getToolTitle(data.toolName) })}
      </header>
      <div className="flex flex-col gap-3 px-4 py-3">
        {data.prompt && <ApprovalPrompt text={data.prompt} />}
        <CallInFull args={data.arguments} />
        <ToolApprovalButtons data={{ ...data, sessionId }} />
      </div>
    </section>
  )
}
