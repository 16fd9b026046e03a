import { afterAll } from 'vitest'
import { stubLocks } from './core/testLocks'

// For each file with tests. A test that looks at the locks, or frees them, stubs its own.
// Some files run without a browser's things.
if (typeof window !== 'undefined') {
  stubLocks()
  // What the page would still store in a moment, it stores while there is a storage.
  afterAll(() => void dispatchEvent(new Event('pagehide')))
}
