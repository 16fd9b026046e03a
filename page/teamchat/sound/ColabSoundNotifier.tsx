import { useEffect } from 'react'
import { getAgeOfSync, syncConversations } from '../../core/aqo/conversations'
import { newsSound } from '../../core/aqo/newsSound'
import { useAqoStatus } from '../../core/aqo/useAqoStatus'
import { repeat } from '../../core/repeat'

/** A little longer than the lists wait that ask for the same. */
const pollMs = 17_000

/**
 * Asks for new messages of the team chat while nothing else does. `newsSound` hears of each answer
 * and decides which messages sound.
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
