import { defineConfig } from 'vitest/config'

/** Tests through real windows. Each file starts its own applications. */
export default defineConfig({
  test: {
    include: ['e2e/**/*.test.ts'],
    globalSetup: ['e2e/harness/build.mjs'],
    // Generous, because a busy machine may take many seconds to open a window.
    testTimeout: 180_000,
    hookTimeout: 180_000,
    expect: { poll: { timeout: 60_000 } },
    maxWorkers: 3,
  },
})
