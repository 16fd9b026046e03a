import { afterAll, vi } from 'vitest'
import { stubLocks } from './core/testLocks'

// For each file with tests. A test that looks at the locks, or frees them, stubs its own.
// Some files run without a browser's things.
if (typeof window !== 'undefined') {
  stubLocks()
  // What the page would still store in a moment, it stores while there is a storage.
  afterAll(() => void dispatchEvent(new Event('pagehide')))
}

// Without a layout no button stands anywhere. What it takes is tested in `standstill.test.ts`.
vi.mock('./core/consent/useStandstill', () => ({
  useStandstill: () => ({ isStill: true, wasSeenAt: () => true }),
}))
