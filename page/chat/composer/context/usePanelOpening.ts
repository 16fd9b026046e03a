import { useEffect, useRef, useState } from 'react'
import { AppEvents, onAppEvent } from '../../../core/chat/events'

/** Opens and closes the panel of the alerts. */
export function usePanelOpening() {
  const [isOpen, setIsOpen] = useState(false)
  const hiding = useRef<number>(undefined)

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
    const stop = onAppEvent(AppEvents.HIDE_ALERT_POPOVER, () => setIsOpen(false))
    return () => {
      stop()
      clearTimeout(hiding.current)
    }
  }, [])
  return { isOpen, changeOpen, hideAfter, stay }
}
