import { useEffect, useState } from 'react'
import { getErrorMessage } from '../../core/errors'
import { closeSession } from '../../core/session/catalogue'
import { newAcpSession } from '../../core/session/createSession'
import { holdSession } from '../../core/session/heldSessions'

/** The session in which an app of its own window works. It ends with the window. */
export function useAppSession(workingDir?: string) {
  const [state, setState] = useState<{ sessionId?: string; error?: string }>({})
  useEffect(() => {
    if (!workingDir) return
    const leaving = new AbortController()
    newAcpSession(workingDir).then(
      ({ sessionId }) => {
        // It stays empty, and other windows clear empty chats away.
        const release = holdSession(sessionId)
        const end = () => {
          release()
          closeSession(sessionId).catch((error) =>
            console.warn('Failed to stop agent on unmount:', error),
          )
        }
        if (leaving.signal.aborted) return end()
        leaving.signal.addEventListener('abort', end)
        setState({ sessionId })
      },
      (error) => {
        console.error('Failed to initialize session:', error)
        setState({ error: getErrorMessage(error, 'Failed to initialize session') })
      },
    )
    // A window that closes doesn't take its page apart.
    const leave = () => leaving.abort()
    addEventListener('pagehide', leave)
    return () => {
      removeEventListener('pagehide', leave)
      leave()
    }
  }, [workingDir])
  return state
}
