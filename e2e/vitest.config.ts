import { defineConfig } from 'vitest/config'

/** Tests through real windows: each file starts applications of its own. */
export default defineConfig({
  test: {
    include: ['e2e/**/*.test.ts'],
    testTimeout: 60_000,
    hookTimeout: 60_000,
    maxWorkers: 3,
  },
})
