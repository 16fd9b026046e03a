import { useCallback, useEffect, useRef, useState } from 'react'
import { AppEvents, onAppEvent } from '../../../core/chat/events'
import {
  listSessionExtensions,
  type SessionExtension,
} from '../../../core/extensions/sessionExtensions'

/** Extensions that a session has loaded; undefined while unknown. */
export function useSessionExtensions(sessionId: string) {
  const [extensions, setExtensions] = useState<readonly SessionExtension[]>()
  const newest = useRef(0)
  const reload = useCallback(async () => {
    const loading = ++newest.current
    const loaded = await listSessionExtensions(sessionId).catch((error) => {
      if (loading === newest.current) console.error('Failed to fetch session extensions:', error)
      return undefined
    })
    if (loading === newest.current) setExtensions(loaded)
  }, [sessionId])

  useEffect(() => {
    void reload()
    const stop = onAppEvent(AppEvents.SESSION_EXTENSIONS_LOADED, (event) => {
      if (event.sessionId === sessionId) void reload()
    })
    return () => {
      stop()
      newest.current++
    }
  }, [sessionId, reload])
  return { extensions, reload }
}
