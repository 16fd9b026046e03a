import { afterAll, vi } from 'vitest'
import { stubLocks } from './core/testLocks'

// Some test files run without a browser environment. Tests that look at locks stub their own.
if (typeof window !== 'undefined') {
  stubLocks()
  // Flushes debounced writes while the storage still exists.
  afterAll(() => void dispatchEvent(new Event('pagehide')))
}

// Without a layout, buttons have no position. The real hook is tested in `standstill.test.ts`.
vi.mock('./core/consent/useStandstill', () => ({
  useStandstill: () => ({ isStill: true, wasStillAt: () => true }),
}))
