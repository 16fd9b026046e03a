import { useEffect } from 'react'
import { AutoResumeHost } from './autoResume/AutoResumeHost'
import { ContinuationToastsHost } from './continuation/ContinuationToastsHost'
import { BackgroundJobWakeHost } from './jobs/BackgroundJobWakeHost'
import { NetworkHealthToasts } from './network/NetworkHealthToasts'
import { followStops } from './unasked/stoppedSessions'

/** What looks after the conversations of a window for as long as it lives, whatever it shows. */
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
