import { useEffect } from 'react'
import { syncConversations } from '../../core/aqo/conversations'
import { newsSound } from '../../core/aqo/newsSound'
import { useAqoStatus } from '../../core/aqo/useAqoStatus'
import { repeat } from '../../core/repeat'

const pollMs = 15_000

/** Asks for new messages of the team chat while nobody else does, so that they are heard. */
export function ColabSoundNotifier() {
  const isSignedIn = useAqoStatus()?.loggedIn
  useEffect(() => {
    if (!isSignedIn) return
    newsSound.reset()
    return repeat(async () => {
      await syncConversations().catch(() => {})
      return pollMs
    })
  }, [isSignedIn])
  return null
}
