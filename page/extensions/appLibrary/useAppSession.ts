import { useEffect, useState } from 'react'
import { getErrorMessage } from '../../core/errors'
import { newAcpSession } from '../../core/session/createSession'
import { holdAppSession } from '../../core/session/heldSessions'
import { deleteSession } from '../../core/session/sessionOperations'

/** Creates a session for an app in its own window, and deletes it with the window. */
export function useAppSession(workingDir?: string) {
  const [state, setState] = useState<{ sessionId?: string; error?: string }>({})
  useEffect(() => {
    if (!workingDir) return
    const leaving = new AbortController()
    newAcpSession(workingDir).then(
      ({ sessionId }) => {
        const release = holdAppSession(sessionId)
        const end = () => {
          release()
          deleteSession(sessionId).catch((error) =>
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
    // React doesn't unmount the page when its window closes, so `pagehide` has to end the session.
    const leave = () => leaving.abort()
    addEventListener('pagehide', leave)
    return () => {
      removeEventListener('pagehide', leave)
      leave()
    }
  }, [workingDir])
  return state
}
