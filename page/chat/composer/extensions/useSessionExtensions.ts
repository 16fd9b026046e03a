import { useCallback, useEffect, useState } from 'react'
import { AppEvents, onAppEvent } from '../../../core/appEvents'
import { createNewest } from '../../../core/createNewest'
import {
  listSessionExtensions,
  type SessionExtension,
} from '../../../core/extensions/sessionExtensions'

/** Extensions that a session has loaded; undefined while unknown. */
export function useSessionExtensions(sessionId: string) {
  const [extensions, setExtensions] = useState<readonly SessionExtension[]>()
  const [startRequest] = useState(createNewest)
  const reload = useCallback(async () => {
    const isNewest = startRequest()
    const loaded = await listSessionExtensions(sessionId).catch((error) => {
      if (isNewest()) console.error('Failed to fetch session extensions:', error)
      return undefined
    })
    if (isNewest()) setExtensions(loaded)
  }, [sessionId, startRequest])

  useEffect(() => {
    void reload()
    const stop = onAppEvent(AppEvents.SESSION_EXTENSIONS_LOADED, (event) => {
      if (event.sessionId === sessionId) void reload()
    })
    return () => {
      stop()
      startRequest()
    }
  }, [sessionId, reload, startRequest])
  return { extensions, reload }
}
