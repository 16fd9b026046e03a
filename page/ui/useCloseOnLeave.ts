import { useEffect, useEffectEvent } from 'react'

/**
 * Closes a menu or dialog when the window goes to another screen. The screen below may stay mounted
 * then, such as a chat, so what it has opened would cover the next one.
 */
export function useCloseOnLeave(isOpen: boolean, close: () => void): void {
  const onLeave = useEffectEvent(close)
  useEffect(() => {
    if (!isOpen) return
    const leave = () => onLeave()
    // Missing in some browsers that tests run in.
    window.navigation?.addEventListener('currententrychange', leave)
    return () => window.navigation?.removeEventListener('currententrychange', leave)
  }, [isOpen])
}
