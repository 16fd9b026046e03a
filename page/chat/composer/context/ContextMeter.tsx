import { useIntl } from 'react-intl'
import { chatInputMessages } from '../messages'
import { compactConversation } from './compactConversation'
import type { ContextAlert } from './contextAlert'
import { TokenUsageMeter } from './TokenUsageMeter'
import { defaultContextLimit, useContextLimit } from './useContextLimit'
import { chooseAlertType } from './warningLevels'

interface Props {
  sessionId: string | null
  model?: string
  provider?: string
  reportedLimit?: number
  totalTokens?: number
  isAgentWorking: boolean
}

/** Shows how full the model's context is, and offers to compact it. */
export function ContextMeter(props: Props) {
  const { sessionId, totalTokens = 0, isAgentWorking } = props
  const { formatMessage } = useIntl()
  const knownLimit = useContextLimit(props)
  const limit = knownLimit ?? defaultContextLimit

  // In a chat the agent reports the limit with its first reply, before which nothing is shown.
  const isUnknown = sessionId && totalTokens === 0 && !knownLimit
  const alert: ContextAlert | undefined = isUnknown
    ? undefined
    : {
        type: chooseAlertType(totalTokens / limit),
        message: formatMessage(chatInputMessages.contextWindow),
        progress: { current: totalTokens, total: limit },
        canCompact: totalTokens > 0 && !isAgentWorking,
        onCompact: () => sessionId && compactConversation(sessionId),
      }
  return <TokenUsageMeter totalTokens={totalTokens} tokenLimit={limit} alert={alert} />
}
