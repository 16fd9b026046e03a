import { useEffect, useEffectEvent } from 'react'
import { useIntl } from 'react-intl'
import { useNavigation } from '../../../shell/navigation/viewNavigator'
import { showSessionToast } from '../showSessionToast'
import { continuationEngine } from './continuationEngine'
import type { AbandonReason } from './continuationSteps'
import { continuationAbandonedMessages as messages } from './messages'

const reasons = {
  'no-progress': messages.whyNoProgress,
  'budget-spent': messages.whyBudget,
  'still-streaming': messages.whyBusy,
} satisfies Record<AbandonReason, unknown>

/** Lets agents continue unfinished work, and shows a toast when that is given up. */
export function ContinuationToastsHost() {
  const { formatMessage } = useIntl()
  const setView = useNavigation()
  const tell = useEffectEvent((sessionId: string, reason: AbandonReason) =>
    showSessionToast(
      {
        sessionId,
        title: formatMessage(messages.title),
        msg: formatMessage(messages.body),
        note: formatMessage(reasons[reason]),
      },
      setView,
      { autoClose: 12_000 },
    ),
  )
  useEffect(() => {
    const stopListening = continuationEngine.onContinuationAbandoned((...news) => tell(...news))
    continuationEngine.start()
    return stopListening
  }, [])
  return null
}
