import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vitest/config'

const desktopStandIn = fileURLToPath(new URL('dev/desktop/electron.ts', import.meta.url))

export default defineConfig({
  test: {
    testTimeout: 60_000,
    hookTimeout: 60_000,
    expect: { poll: { timeout: 20_000 } },
    setupFiles: ['dev/testTimeouts.ts'],
    projects: [
      {
        extends: true,
        resolve: { alias: { electron: desktopStandIn } },
        test: {
          name: 'host',
          environment: 'node',
          include: ['{bridge,host,protocol,dev,scripts,catalogues}/**/*.test.ts'],
        },
      },
      {
        extends: true,
        test: {
          name: 'page',
          setupFiles: ['page/testSetup.ts'],
          environment: 'happy-dom',
          include: ['page/**/*.test.{ts,tsx}'],
        },
      },
    ],
  },
})
