import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import { useStableCallback } from '../../core/useStableCallback'
import { showSuccessToast } from '../../ui/toasts/showToast'
import { selfCheckMessages as messages } from './messages'
import { type SelfCheckReport, saveSelfCheckReport } from './report'
import { runSelfCheck } from './runSelfCheck'

let running: Promise<SelfCheckReport> | undefined

interface Options {
  /** The user has asked for the check, and not a timer. */
  isAskedFor: boolean
}

/** Gives the function that runs the check, keeps its report and tells what it has repaired. */
export function useSelfCheck({ isAskedFor }: Options): () => Promise<void> {
  const { formatMessage } = useIntl()
  const config = useConfig()
  return useStableCallback(async () => {
    if (running) {
      await running.catch(() => {})
      // A check that ran by itself has repaired less than the user asks for.
      if (!isAskedFor) return
    }
    try {
      running = runSelfCheck(config, isAskedFor)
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
