// A shared web lock marks a session as open in a window. The browser releases it with the page.

const lockOf = (sessionId: string) => `qem.session.${sessionId}`
const appLock = 'qem.app-session.'

function hold(lock: string): () => void {
  let release = () => {}
  const released = new Promise<void>((resolve) => {
    release = resolve
  })
  void navigator.locks.request(lock, { mode: 'shared' }, () => released)
  return release
}

/** Marks the session as open in this window, until the returned function is called. */
export const holdSession = (sessionId: string): (() => void) => hold(lockOf(sessionId))

/**
 * Marks the session as one of an app's window, until the returned function is called. Lists leave it
 * out: it is deleted with the window, and with it whatever the user had written there.
 */
export const holdAppSession = (sessionId: string): (() => void) => hold(appLock + sessionId)

export async function listAppSessions(): Promise<string[]> {
  const { held = [] } = await navigator.locks.query()
  return held.flatMap(({ name }) => (name?.startsWith(appLock) ? name.slice(appLock.length) : []))
}

/** Runs an action on a session, unless a window has it open. */
export async function ifNobodyHolds(sessionId: string, action: () => Promise<void>) {
  await navigator.locks.request(lockOf(sessionId), { ifAvailable: true }, async (lock) => {
    if (lock) await action()
  })
}
