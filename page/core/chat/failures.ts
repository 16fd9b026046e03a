import { createPerChat } from '../perChat'
import { chatStoreGlobal } from './store'

const failures = createPerChat<string>({
  name: 'failure',
  empty: '',
  read: (stored) => stored,
  write: (error) => error,
  join: (left, error) => error || left,
})

/**
 * The failure of a message whose window can't send any more. The turn itself hasn't failed: the next
 * window sends what waits.
 */
export const connectionLost = 'Connection lost'

/** Why the last turn of a chat has failed, though the window has been reloaded since. */
export const getKeptFailure = failures.get
/** Takes over what closed windows have left of a chat's failure. */
export const takeLeftFailure = failures.takeLeft

/** Returns the function that ends it. */
export const keepFailures = (): (() => void) =>
  chatStoreGlobal.subscribeAll((sessionId, { submitError = '' }) =>
    failures.set(sessionId, submitError),
  )
