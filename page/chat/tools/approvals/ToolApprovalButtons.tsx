import { useState } from 'react'
import { useIntl } from 'react-intl'
import { answerPermissionRequest } from '../../../core/agentRequests/permissions'
import type { ToolConfirmation } from '../../../core/chat/chatMessage'
import { AnswerButton } from '../../../core/consent/AnswerButton'
import { canAlwaysAllow } from './approvalQuestion'
import { toolApprovalButtonsMessages as messages } from './messages'
import {
  type ApprovalDecision,
  rememberDecision,
  requestKey,
  useDecisions,
} from './rememberedDecisions'

const answers = {
  allow_once: messages.allowedOnce,
  always_allow: messages.alwaysAllowed,
  deny_once: messages.deniedOnce,
}

interface Props {
  data: Omit<ToolConfirmation, 'arguments'> & { sessionId: string }
}

/** Buttons that allow or deny a tool call. The user's decision then replaces them. */
export function ToolApprovalButtons({ data }: Props) {
  const { formatMessage } = useIntl()
  const { sessionId, id, generation, toolName } = data
  const decision = useDecisions()(data)
  const [staleRequest, setStaleRequest] = useState<string>()

  function decide(choice: ApprovalDecision) {
    const isTaken = answerPermissionRequest(sessionId, id, generation, choice)
    if (isTaken) rememberDecision(data, choice)
    else setStaleRequest(requestKey(data))
  }

  if (decision) {
    return (
      <p className="wrap-anywhere text-muted text-xs">
        {toolName} - {formatMessage(answers[decision])}
      </p>
    )
  }
  return (
    <div className="flex flex-wrap items-center gap-2">
      <AnswerButton size="sm" variant="secondary" onClick={() => decide('allow_once')}>
        {formatMessage(messages.allowOnce)}
      </AnswerButton>
      {canAlwaysAllow(data) && (
        <AnswerButton size="sm" variant="secondary" onClick={() => decide('always_allow')}>
          {formatMessage(messages.alwaysAllow)}
        </AnswerButton>
      )}
      <AnswerButton refuses size="sm" variant="outline" onClick={() => decide('deny_once')}>
        {formatMessage(messages.deny)}
      </AnswerButton>
      {staleRequest === requestKey(data) && (
        <p role="alert" className="w-full text-sm text-text-danger">
          {formatMessage(messages.staleApprovalRequest)}
        </p>
      )}
    </div>
  )
}
