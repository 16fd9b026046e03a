import { useEffect, useEffectEvent } from 'react'
import { useIntl } from 'react-intl'
import { useConfig } from '../../core/config/ConfigProvider'
import { showSuccessToast } from '../../ui/toasts/showToast'
import { useAqoBackend } from '../useAqoBackend'
import { adapterAutoUpdaterMessages as messages } from './messages'
import { updateAdapters } from './updateAdapters'

const firstRunMs = 25_000
const everyMs = 60 * 60_000
const pauseMs = 5 * 60_000

/** Updates the agent's platform tools in the background while the window is open. */
export function AdapterAutoUpdaterHost() {
  const { formatMessage } = useIntl()
  const isAqoBackend = useAqoBackend()
  const config = useConfig()

  const update = useEffectEvent(async () => {
    const count = await updateAdapters(config)
    if (count === 0) return
    showSuccessToast({
      title: formatMessage(messages.updatedTitle),
      msg: formatMessage(messages.updatedBody, { count }),
      toastOptions: { autoClose: 8000 },
    })
  })

  useEffect(() => {
    if (!isAqoBackend) return
    let isRunning = false
    let lastRun = Number.NEGATIVE_INFINITY
    async function run() {
      if (isRunning) return
      isRunning = true
      lastRun = Date.now()
      await update().catch((error) => console.error('The AQO tools were not updated:', error))
      isRunning = false
    }
    const runIfDue = () => {
      if (Date.now() - lastRun >= pauseMs) void run()
    }
    const first = setTimeout(run, firstRunMs)
    const hourly = setInterval(runIfDue, everyMs)
    window.addEventListener('focus', runIfDue)
    document.addEventListener('visibilitychange', runIfDue)
    return () => {
      clearTimeout(first)
      clearInterval(hourly)
      window.removeEventListener('focus', runIfDue)
      document.removeEventListener('visibilitychange', runIfDue)
    }
  }, [isAqoBackend])
  return null
}
