/*
 * Renders nothing and only schedules background checks. One effect polls until a model is
 * connected and then checks once; the other checks after the platform or the sign-in state has
 * changed. Each clears its timer in its cleanup.
 */
import { useEffect, useRef } from 'react'
import { useAqoStatus } from '../../core/aqo/useAqoStatus'
import { usePlatformMode } from '../../core/session/platformMode'
import { isModelConnected } from './runSelfCheck'
import { useSelfCheck } from './useSelfCheck'

const firstPollMs = 12_000
const quickPollMs = 10_000
const quickPolls = 12
const slowPollMs = 60_000

/**
 * Checks the agent's environment in the background: once after the start, when a model is
 * connected, and after each sign-in, sign-out and change of platform.
 */
export function SelfCheckHost() {
  const check = useSelfCheck({ isManual: false })
  const { mode, config } = usePlatformMode()
  const status = useAqoStatus()
  // Stays `undefined` until both parts have loaded, so loading does not count as a change.
  const situation = config && status ? `${mode} ${status.loggedIn}` : undefined
  const known = useRef<string>(undefined)

  useEffect(() => {
    let polls = 0
    let timer = setTimeout(pollModel, firstPollMs)
    let isLeft = false
    async function pollModel() {
      const isConnected = await isModelConnected()
      // The cleanup may have run during the await; going on would set a timer that nothing clears.
      if (isLeft) return
      polls += 1
      timer = isConnected
        ? setTimeout(run, 3000)
        : setTimeout(pollModel, polls < quickPolls ? quickPollMs : slowPollMs)
    }
    const run = () => void check().catch(() => {})
    return () => {
      isLeft = true
      clearTimeout(timer)
    }
  }, [check])

  useEffect(() => {
    if (situation === undefined || situation === known.current) return
    const isFirst = known.current === undefined
    known.current = situation
    // The first situation is only the baseline for later comparisons.
    if (isFirst) return
    // A further change within 4 s cancels this timer, so quick changes end in one check.
    const timer = setTimeout(() => void check().catch(() => {}), 4000)
    return () => clearTimeout(timer)
  }, [situation, check])
  return null
}
