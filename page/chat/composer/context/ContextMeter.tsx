import { Minimize2 } from 'lucide-react'
import { useMemo } from 'react'
import { useIntl } from 'react-intl'
import { AppEvents, dispatchAppEvent } from '../../../core/chat/events'
import { useStableCallback } from '../../../core/useStableCallback'
import { chatInputMessages } from '../messages'
import { AlertType, type ContextAlert } from './contextAlert'
import { TokenUsageMeter } from './TokenUsageMeter'
import { useContextLimit } from './useContextLimit'

/** Fallback for models whose context size is unknown, in tokens. */
const defaultLimit = 128_000

interface Props {
  sessionId: string | null
  model?: string
  provider?: string
  reportedLimit?: number
  totalTokens?: number
  isAgentWorking: boolean
  onCompact: () => void
}

function chooseAlertType(share: number): AlertType {
  if (share > 0.9) return AlertType.Error
  return share > 0.75 ? AlertType.Warning : AlertType.Info
}

/** Shows how full the model's context is, and offers to compact it. */
export function ContextMeter(props: Props) {
  const { sessionId, totalTokens = 0, isAgentWorking } = props
  const { formatMessage } = useIntl()
  const knownLimit = useContextLimit(props)
  const limit = knownLimit ?? defaultLimit
  const compact = useStableCallback(() => {
    dispatchAppEvent(AppEvents.HIDE_ALERT_POPOVER)
    props.onCompact()
  })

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
        onCompact: compact,
        compactIcon: <Minimize2 className="size-3" />,
      },
    ]
  }, [sessionId, totalTokens, limit, knownLimit, isAgentWorking, compact, formatMessage])
  return <TokenUsageMeter totalTokens={totalTokens} tokenLimit={limit} alerts={alerts} />
}
