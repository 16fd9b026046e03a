import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import { useStableCallback } from '../../core/hooks/useStableCallback'
import { showSuccessToast } from '../../ui/toasts/showToast'
import { selfCheckMessages as messages } from './messages'
import { type SelfCheckReport, saveSelfCheckReport } from './report'
import { runSelfCheck } from './runSelfCheck'

let running: Promise<SelfCheckReport> | undefined

interface Options {
  /** True when the user has pressed the button, false for checks in the background. */
  isManual: boolean
}

/** Returns a function that runs the check, stores its report and tells the user about repairs. */
export function useSelfCheck({ isManual }: Options): () => Promise<void> {
  const { formatMessage } = useIntl()
  const config = useConfig()
  return useStableCallback(async () => {
    if (running) {
      await running.catch(() => {})
      // The running check may be one in the background, which repairs less than the user asked for.
      if (!isManual) return
    }
    try {
      running = runSelfCheck(config, isManual)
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
