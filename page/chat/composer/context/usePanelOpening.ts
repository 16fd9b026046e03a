import { useEffect, useRef, useState } from 'react'
import { AppEvents, onAppEvent } from '../../../core/appEvents'
import { useCloseOnLeave } from '../../../ui/useCloseOnLeave'

/** Delay in milliseconds before the panel closes after the pointer has left the button. */
const hideDelayMs = 1000

/** Open state of the panel with the alerts, which can also close after a delay. */
export function usePanelOpening() {
  const [isOpen, setIsOpen] = useState(false)
  const hiding = useRef<number>(undefined)

  const keepOpen = () => clearTimeout(hiding.current)
  function changeOpen(open: boolean) {
    keepOpen()
    setIsOpen(open)
  }
  function hideLater() {
    keepOpen()
    hiding.current = window.setTimeout(() => setIsOpen(false), hideDelayMs)
  }

  useCloseOnLeave(isOpen, () => changeOpen(false))
  useEffect(() => {
    const stop = onAppEvent(AppEvents.HIDE_ALERT_POPOVER, () => setIsOpen(false))
    return () => {
      stop()
      clearTimeout(hiding.current)
    }
  }, [])
  return { isOpen, changeOpen, hideLater, keepOpen }
}
