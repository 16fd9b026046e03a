import { fileURLToPath } from 'node:url'
import { defineConfig } from 'vitest/config'

const desktopStandIn = fileURLToPath(new URL('dev/desktop/electron.ts', import.meta.url))

export default defineConfig({
  test: {
    projects: [
      {
        resolve: { alias: { electron: desktopStandIn } },
        test: {
          name: 'host',
          environment: 'node',
          include: ['{bridge,host,protocol,dev,scripts,catalogues}/**/*.test.ts'],
        },
      },
      {
        test: {
          name: 'page',
          environment: 'happy-dom',
          include: ['page/**/*.test.{ts,tsx}'],
        },
      },
    ],
  },
})
