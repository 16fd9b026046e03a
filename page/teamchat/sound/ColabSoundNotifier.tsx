import { useEffect } from 'react'
import { getAgeOfSync, syncConversations } from '../../core/aqo/conversations'
import { newsSound } from '../../core/aqo/newsSound'
import { useAqoStatus } from '../../core/aqo/useAqoStatus'
import { repeat } from '../../core/repeat'

/** Milliseconds, longer than the conversation lists' interval, so that those poll first. */
const pollMs = 17_000

/**
 * Polls the team chat's conversations while nothing else does. `newsSound` gets each reply and
 * decides whether to play a sound.
 */
export function ColabSoundNotifier() {
  const isSignedIn = useAqoStatus()?.loggedIn
  useEffect(() => {
    if (!isSignedIn) return
    newsSound.reset()
    return repeat(async () => {
      const age = getAgeOfSync()
      if (age < pollMs) return pollMs - age
      await syncConversations().catch(() => {})
      return pollMs
    })
  }, [isSignedIn])
  return null
}
