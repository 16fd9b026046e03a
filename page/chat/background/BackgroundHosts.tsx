import { useEffect } from 'react'
import { AutoResumeHost } from './cutOffTurns/AutoResumeHost'
import { BackgroundJobWakeHost } from './jobs/BackgroundJobWakeHost'
import { NetworkHealthToasts } from './network/NetworkHealthToasts'
import { ContinuationToastsHost } from './unansweredTurns/ContinuationToastsHost'
import { followStops } from './unasked/stoppedSessions'

/** Background services for all conversations of a window, whatever screen is shown. */
export function BackgroundHosts() {
  useEffect(followStops, [])
  return (
    <>
      <AutoResumeHost />
      <ContinuationToastsHost />
      <NetworkHealthToasts />
      <BackgroundJobWakeHost />
    </>
  )
}
