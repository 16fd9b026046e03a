import { useState } from 'react'
import { useIntl } from 'react-intl'
import { getAcpClient } from '../../../core/acp/connection'
import { getErrorMessage } from '../../../core/errors'
import { useIsShown } from '../../../core/hooks/useIsShown'
import { showErrorToast, showSuccessToast } from '../../../ui/toasts/showToast'
import { runScheduleNow } from '../schedulesClient'
import { scheduleDetailViewMessages as messages } from './messages'

/** Starts a run manually. The run continues on the backend when the user leaves the page. */
export function useRunNow(scheduleId: string, reload: () => Promise<void>) {
  const { formatMessage } = useIntl()
  const [isRequested, setIsRequested] = useState(false)
  const isShown = useIsShown()

  async function waitForEnd(run: ReturnType<typeof runScheduleNow>) {
    const client = await getAcpClient().catch(() => undefined)
    try {
      const { status, sessionId } = await run
      if (status !== 'completed' || !sessionId || !isShown.current) return
      const msg = formatMessage(messages.completedSession, { sessionId })
      showSuccessToast({ title: formatMessage(messages.scheduleCompleted), msg })
    } catch (error) {
      // A lost connection is no failure: the run continues on the backend.
      if (client?.connection.signal.aborted) return
      showErrorToast({
        title: formatMessage(messages.runScheduleError),
        msg: getErrorMessage(error),
      })
    }
  }

  async function runNow() {
    setIsRequested(true)
    const end = waitForEnd(runScheduleNow(scheduleId))
    // The run can take hours, so this shows it as running at once, with a button to stop it.
    await reload()
    await end
    setIsRequested(false)
    await reload()
  }

  return { runNow, isRequested }
}
