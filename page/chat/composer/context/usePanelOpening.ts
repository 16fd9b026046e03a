import { useEffect, useRef, useState } from 'react'
import { AppEvents, onAppEvent } from '../../../core/chat/events'
import type { ContextAlert } from './contextAlert'
import { hasNews } from './hasNews'

const newsShownMs = 3000

/** Opens and closes the panel of the alerts; for news that want to be seen at once, by itself. */
export function usePanelOpening(alerts: readonly ContextAlert[]) {
  const [isOpen, setIsOpen] = useState(false)
  const hiding = useRef<number>(undefined)
  const seen = useRef<readonly ContextAlert[]>([])

  const stay = () => clearTimeout(hiding.current)
  function changeOpen(open: boolean) {
    stay()
    setIsOpen(open)
  }
  function hideAfter(delayMs: number) {
    stay()
    hiding.current = window.setTimeout(() => setIsOpen(false), delayMs)
  }

  useEffect(() => {
    if (alerts.length === 0) return
    if (hasNews(alerts, seen.current)) {
      changeOpen(true)
      hideAfter(newsShownMs)
    }
    seen.current = alerts
  }, [alerts])
  useEffect(() => {
    const stop = onAppEvent(AppEvents.HIDE_ALERT_POPOVER, () => setIsOpen(false))
    return () => {
      stop()
      clearTimeout(hiding.current)
    }
  }, [])
  return { isOpen, changeOpen, hideAfter, stay }
}
