import { useEffect, useRef, useState } from 'react'
import { AppEvents, onAppEvent } from '../../../core/appEvents'

/** Open state of the panel with the alerts, which can also close after a delay. */
export function usePanelOpening() {
  const [isOpen, setIsOpen] = useState(false)
  const hiding = useRef<number>(undefined)

  const keepOpen = () => clearTimeout(hiding.current)
  function changeOpen(open: boolean) {
    keepOpen()
    setIsOpen(open)
  }
  function hideAfter(delayMs: number) {
    keepOpen()
    hiding.current = window.setTimeout(() => setIsOpen(false), delayMs)
  }

  useEffect(() => {
    const stop = onAppEvent(AppEvents.HIDE_ALERT_POPOVER, () => setIsOpen(false))
    return () => {
      stop()
      clearTimeout(hiding.current)
    }
  }, [])
  return { isOpen, changeOpen, hideAfter, keepOpen }
}
