import { useEffect, useState } from 'react'
import type { ColabMessage } from '../../core/aqo/conversations'
import { canBeRecalled } from './messageFacts'

/** The current time, updated every second while a message can still be recalled. */
export function useRecallClock(messages: readonly ColabMessage[], me: string): number {
  const [now, setNow] = useState(Date.now)
  const isNeeded = messages.slice(-10).some((message) => canBeRecalled(message, me, Date.now()))
  useEffect(() => {
    if (!isNeeded) return
    const timer = setInterval(() => setNow(Date.now()), 1000)
    return () => clearInterval(timer)
  }, [isNeeded])
  // Without the timer, `now` is outdated.
  return isNeeded ? now : Date.now()
}
