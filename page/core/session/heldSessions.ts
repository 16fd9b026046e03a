// Windows don't know of each other, but they share the browser's locks, which end with their page.

const lockOf = (sessionId: string) => `qem.session.${sessionId}`

/** Tells every window that this one has the session open, until the returned function is called. */
export function holdSession(sessionId: string): () => void {
  let release = () => {}
  const released = new Promise<void>((resolve) => {
    release = resolve
  })
  void navigator.locks.request(lockOf(sessionId), { mode: 'shared' }, () => released)
  return release
}

/** Does something to a session that no window has open; none can open it meanwhile. */
export async function ifNobodyHolds(sessionId: string, action: () => Promise<void>) {
  await navigator.locks.request(lockOf(sessionId), { ifAvailable: true }, async (lock) => {
    if (lock) await action()
  })
}
