// `npm test`: sets up what is missing, then style, imports, types, unit tests and tests through real
// windows.
// `npm test -- unit|e2e|check` runs one of them.
import { spawnSync } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { ensureChromium, ensurePackages } from './setup.mjs'

const wanted = process.argv[2]
const tally = { passed: 0, failed: 0, skipped: 0 }
let failed = false

const bin = (name) => join('node_modules', '.bin', name)
const run = (program, args, env = {}) => {
  const options = { stdio: 'inherit', env: { ...process.env, ...env } }
  const { status } = spawnSync(program, args, { ...options, shell: process.platform === 'win32' })
  failed ||= status !== 0
}

function runTests(config, env) {
  const report = join('out', `${config}.${process.pid}.json`)
  mkdirSync('out', { recursive: true })
  const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${report}`]
  run(bin('vitest'), ['run', '--config', config, ...reporters], env)
  try {
    const { numPassedTests, numFailedTests, numPendingTests } = JSON.parse(
      readFileSync(report, 'utf8'),
    )
    tally.passed += numPassedTests
    tally.failed += numFailedTests
    tally.skipped += numPendingTests
  } catch {
    failed = true
  }
  rmSync(report, { force: true })
}

ensurePackages()
const QEM_CHROMIUM = ensureChromium()

if (!wanted || wanted === 'check') {
  run(bin('biome'), ['check', '--error-on-warnings', '.'])
  run(process.execPath, ['scripts/imports.mjs'])
  run(process.execPath, ['scripts/types.mjs'])
}
if (!wanted || wanted === 'unit') runTests('vitest.config.ts', { QEM_CHROMIUM })
if (!wanted || wanted === 'e2e') {
  const { build } = await import('./build.mjs')
  runTests('e2e/vitest.config.ts', { QEM_CHROMIUM, QEM_BUILD: await build() })
}

if (wanted !== 'check') {
  console.log(`${tally.passed} passed, ${tally.failed} failed, ${tally.skipped} skipped`)
}
process.exit(failed ? 1 : 0)
