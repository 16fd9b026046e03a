/*
 * Ties the watch to the life of a component that renders nothing: it runs while the setting is on,
 * the agent is the user's own and somebody is signed in.
 */
import { useEffect } from 'react'
import { useAqoStatus } from '../../core/aqo/useAqoStatus'
import { useSetting } from '../../core/settings/useSetting'
import { useAqoBackend } from '../useAqoBackend'
import type { PromptUnasked } from './sendErrand'
import { startWatch } from './startWatch'

/** Runs the watch: an agent that looks after the signed-in user's affairs on the platform. */
export function AqoWatchHost({ promptUnasked }: { promptUnasked: PromptUnasked }) {
  const isSwitchedOn = useSetting('enableAqoWatch') === true
  const isAqoBackend = useAqoBackend()
  const status = useAqoStatus()
  const userId = status?.loggedIn ? status.user?.id : undefined
  const isWanted = isSwitchedOn && isAqoBackend

  // What `startWatch` returns is the cleanup, so another user or a new `promptUnasked` restarts
  // the watch.
  useEffect(
    () => (isWanted && userId ? startWatch(userId, promptUnasked) : undefined),
    [isWanted, userId, promptUnasked],
  )
  return null
}
