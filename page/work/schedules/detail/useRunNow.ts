import { useEffect, useRef, useState } from 'react'
import { useIntl } from 'react-intl'
import { getAcpClient } from '../../../core/acp/connection'
import { getErrorMessage } from '../../../core/errors'
import { showErrorToast, showSuccessToast } from '../../../ui/toasts/showToast'
import { runScheduleNow } from '../schedulesClient'
import { scheduleDetailViewMessages as messages } from './messages'

/** Starts a run by hand. It goes on at the backend, whatever the user looks at meanwhile. */
export function useRunNow(scheduleId: string, reload: () => Promise<void>) {
  const { formatMessage } = useIntl()
  const [isRequested, setIsRequested] = useState(false)
  const isShown = useRef(true)
  useEffect(() => {
    isShown.current = true
    return () => {
      isShown.current = false
    }
  }, [])

  async function waitForEnd(run: ReturnType<typeof runScheduleNow>) {
    const { connection } = await getAcpClient()
    try {
      const { status, sessionId } = await run
      if (status !== 'completed' || !sessionId || !isShown.current) return
      const msg = formatMessage(messages.completedSession, { sessionId })
      showSuccessToast({ title: formatMessage(messages.scheduleCompleted), msg })
    } catch (error) {
      // The run goes on without the connection that it was started on.
      if (connection.signal.aborted) return
      showErrorToast({
        title: formatMessage(messages.runScheduleError),
        msg: getErrorMessage(error),
      })
    }
  }

  async function runNow() {
    setIsRequested(true)
    const end = waitForEnd(runScheduleNow(scheduleId))
    // The answer may take hours. The user is to see at once that it runs, and to be able to stop it.
    await reload()
    await end
    setIsRequested(false)
    await reload()
  }

  return { runNow, isRequested }
}
