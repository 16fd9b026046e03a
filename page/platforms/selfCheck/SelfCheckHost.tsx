import { useEffect, useRef } from 'react'
import { useAqoStatus } from '../../core/aqo/useAqoStatus'
import { usePlatformMode } from '../../core/session/platformMode'
import { isModelConnected } from './runSelfCheck'
import { useSelfCheck } from './useSelfCheck'

const firstLookMs = 12_000
const lookAgainMs = 10_000
const quickLooks = 12
const slowLookMs = 60_000

/**
 * Checks the agent's environment by itself: soon after the start, but not before there is a model,
 * and after each sign-in and change of platform.
 */
export function SelfCheckHost() {
  const check = useSelfCheck({ isAskedFor: false })
  const { mode, config } = usePlatformMode()
  const status = useAqoStatus()
  const situation = config && status ? `${mode} ${status.loggedIn}` : undefined
  const known = useRef<string>(undefined)

  useEffect(() => {
    let looks = 0
    let timer = setTimeout(look, firstLookMs)
    let isLeft = false
    async function look() {
      const isConnected = await isModelConnected()
      if (isLeft) return
      looks += 1
      timer = isConnected
        ? setTimeout(run, 3000)
        : setTimeout(look, looks < quickLooks ? lookAgainMs : slowLookMs)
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
    if (isFirst) return
    const timer = setTimeout(() => void check().catch(() => {}), 4000)
    return () => clearTimeout(timer)
  }, [situation, check])
  return null
}
