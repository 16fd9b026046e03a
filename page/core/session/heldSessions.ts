// A shared web lock marks a session as open in a window. The browser releases it with the page.

const lockOf = (sessionId: string) => `qem.session.${sessionId}`

/** Marks the session as open in this window, until the returned function is called. */
export function holdSession(sessionId: string): () => void {
  let release = () => {}
  const released = new Promise<void>((resolve) => {
    release = resolve
  })
  void navigator.locks.request(lockOf(sessionId), { mode: 'shared' }, () => released)
  return release
}

/** Runs an action on a session, unless a window has it open. */
export async function ifNobodyHolds(sessionId: string, action: () => Promise<void>) {
  await navigator.locks.request(lockOf(sessionId), { ifAvailable: true }, async (lock) => {
    if (lock) await action()
  })
}
