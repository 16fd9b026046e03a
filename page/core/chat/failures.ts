import { createPerChat } from '../perChat'
import { chatStoreGlobal } from './store'

const failures = createPerChat<string>({
  name: 'failure',
  empty: '',
  read: (stored) => stored,
  write: (error) => error,
  join: (left, error) => error || left,
})

/** Why the last turn of a chat has failed, though the window has been reloaded since. */
export const getKeptFailure = failures.get

/** Returns the function that ends it. */
export const keepFailures = (): (() => void) =>
  chatStoreGlobal.subscribeAll((sessionId, { submitError = '' }) =>
    failures.set(sessionId, submitError),
  )
