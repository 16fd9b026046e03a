import { Minimize2 } from 'lucide-react'
import { useMemo } from 'react'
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

  const alerts = useMemo((): ContextAlert[] => {
    // In a chat the agent reports the limit with its first reply, before which nothing is shown.
    if (sessionId && totalTokens === 0 && !knownLimit) return []
    return [
      {
        type: chooseAlertType(totalTokens / limit),
        message: formatMessage(chatInputMessages.contextWindow),
        progress: { current: totalTokens, total: limit },
        showCompactButton: true,
        compactButtonDisabled: totalTokens === 0 || isAgentWorking,
        onCompact: () => sessionId && compactConversation(sessionId),
        compactIcon: <Minimize2 className="size-3" />,
      },
    ]
  }, [sessionId, totalTokens, limit, knownLimit, isAgentWorking, formatMessage])
  return <TokenUsageMeter totalTokens={totalTokens} tokenLimit={limit} alerts={alerts} />
}
