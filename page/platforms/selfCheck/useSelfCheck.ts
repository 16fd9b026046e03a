import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import { useStableCallback } from '../../core/useStableCallback'
import { showSuccessToast } from '../../ui/toasts/showToast'
import { selfCheckMessages as messages } from './messages'
import { type SelfCheckReport, saveSelfCheckReport } from './report'
import { runSelfCheck } from './runSelfCheck'

let running: Promise<SelfCheckReport> | undefined

/** Gives the function that runs the check, keeps its report and tells what it has repaired. */
export function useSelfCheck(): () => Promise<void> {
  const { formatMessage } = useIntl()
  const config = useConfig()
  return useStableCallback(async () => {
    // Whoever asks while a check runs waits for that one.
    if (running) {
      await running
      return
    }
    try {
      running = runSelfCheck(config)
      const report = await running
      saveSelfCheckReport(report)
      if (report.fixedCount === 0) return
      showSuccessToast({
        title: formatMessage(messages.title),
        msg: formatMessage(messages.fixedToast, { count: report.fixedCount }),
        toastOptions: { autoClose: 8000 },
      })
    } finally {
      running = undefined
    }
  })
}
