/*
 * Loads the figures of one server and keeps them fresh. `refresh` is tied to the server, so a new
 * address makes the effect tear down its timers and set them up again. Answers can arrive out of
 * order, hence each request checks that it is still the newest before it changes the state.
 */
import { useCallback, useEffect, useRef, useState } from 'react'
import type { AqoEcosystem } from '../../../../../bridge/records/aqo'
import { createNewest } from '../../../../core/createNewest'

const refreshMs = 60_000
/** Debounce in milliseconds while the user types the server's address. */
const typingMs = 600

interface Ecosystem {
  /** Last loaded figures, kept when a reload fails. */
  data?: AqoEcosystem
  /**
   * Tells about the last finished request, so it can be true while older `data` is still there.
   */
  hasFailed: boolean
  isLoading: boolean
}

/** The platform's figures, reloaded every minute while the window is visible. */
export function useEcosystem(server: string): Ecosystem & { refresh: () => void } {
  const [shown, setShown] = useState<Ecosystem>({ hasFailed: false, isLoading: true })
  const [startRequest] = useState(createNewest)
  // Lets the first request go out at once, while later changes of the server wait for a pause in
  // typing.
  const hasAsked = useRef(false)

  const refresh = useCallback(async () => {
    const isNewest = startRequest()
    hasAsked.current = true
    setShown((last) => ({ ...last, isLoading: true }))
    const answer = await hostBridge.aqoEcosystemStats(server).catch(() => undefined)
    if (!isNewest()) return
    setShown(({ data }) =>
      answer?.ok
        ? { data: answer, hasFailed: false, isLoading: false }
        : { data, hasFailed: true, isLoading: false },
    )
  }, [server, startRequest])

  useEffect(() => {
    const refreshIfSeen = () => {
      // A hidden window skips its minute; becoming visible again reloads immediately.
      if (document.visibilityState === 'visible') void refresh()
    }
    const first = setTimeout(refresh, hasAsked.current ? typingMs : 0)
    const timer = setInterval(refreshIfSeen, refreshMs)
    document.addEventListener('visibilitychange', refreshIfSeen)
    return () => {
      // Starts a request without sending one, which outdates any answer still on its way for the
      // previous server.
      startRequest()
      clearTimeout(first)
      clearInterval(timer)
      document.removeEventListener('visibilitychange', refreshIfSeen)
    }
  }, [refresh, startRequest])
  return { ...shown, refresh }
}
