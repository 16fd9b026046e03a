import { useEffect, useEffectEvent } from 'react'
import { useIntl } from 'react-intl'
import { shorten } from '../../../core/shorten'
import { useNavigation } from '../../../shell/navigation/viewNavigator'
import { showSessionToast } from '../showSessionToast'
import type { BackgroundJob } from './backgroundJobs'
import { describeOutcome } from './jobReportText'
import { backgroundJobMessages as messages } from './messages'
import { backgroundJobWake } from './reportFinishedJobs'

/** Reports finished background jobs to their agents, or shows a toast if the chat isn't open. */
export function BackgroundJobWakeHost() {
  const { formatMessage } = useIntl()
  const setView = useNavigation()
  const tell = useEffectEvent(([oldest]: BackgroundJob[]) => {
    if (!oldest) return
    const { sessionId } = oldest
    const command = shorten(oldest.command, 120)
    const title = formatMessage(messages.strandedTitle)
    const status = describeOutcome(oldest)
    const msg = formatMessage(messages.strandedBody, { command, status })
    showSessionToast({ sessionId, title, msg }, setView)
  })
  useEffect(() => {
    const stopListening = backgroundJobWake.onStrandedJobs((jobs) => tell(jobs))
    backgroundJobWake.start()
    return () => {
      stopListening()
      backgroundJobWake.stop()
    }
  }, [])
  return null
}
