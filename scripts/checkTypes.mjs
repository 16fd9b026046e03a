// Type-checks each part of the application with the globals that it really has.
import { spawnSync } from 'node:child_process'
import { createRequire } from 'node:module'
import { dirname, join } from 'node:path'

const require = createRequire(import.meta.url)
const tsc = join(dirname(require.resolve('typescript/package.json')), 'bin', 'tsc')

let failed = false
for (const part of ['bridge', 'host', 'page', 'dev', 'dev/simulation', 'bench']) {
  const { status } = spawnSync(process.execPath, [tsc, '-p', part], { stdio: 'inherit' })
  failed ||= status !== 0
}
process.exit(failed ? 1 : 0)
