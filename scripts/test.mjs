// `npm test`: sets up what is missing, then style, imports, types, unit tests and tests through real
// windows.
// `npm test -- unit|e2e|check` runs one of them.
import { spawnSync } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { join, relative } from 'node:path'
import { ensureChromium, ensurePackages } from './setup.mjs'

const wanted = process.argv[2]
const tally = { passed: 0, failed: 0, skipped: 0 }
/** Told once more at the end, where they are found. */
const failures = []

const bin = (name) => join('node_modules', '.bin', name)
const run = (program, args, env = {}) => {
  const options = { stdio: 'inherit', env: { ...process.env, ...env } }
  const { status } = spawnSync(program, args, { ...options, shell: process.platform === 'win32' })
  if (status !== 0) failures.push(`${program} ${args.slice(0, 3).join(' ')}`)
}

function runTests(config, env) {
  const report = join('out', `${config}.${process.pid}.json`)
  mkdirSync('out', { recursive: true })
  const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${report}`]
  run(bin('vitest'), ['run', '--config', config, ...reporters], env)
  try {
    const { numPassedTests, numFailedTests, numPendingTests, testResults } = JSON.parse(
      readFileSync(report, 'utf8'),
    )
    tally.passed += numPassedTests
    tally.failed += numFailedTests
    tally.skipped += numPendingTests
    for (const { name, assertionResults } of testResults)
      for (const { status, fullName, failureMessages } of assertionResults)
        if (status === 'failed')
          failures.push(`${relative('.', name)}: ${fullName}\n  ${failureMessages[0]}`)
  } catch (error) {
    failures.push(`${config}: ${error.message}`)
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

for (const failure of failures) console.error(`\nFailed: ${failure}`)
if (wanted !== 'check') {
  console.log(`${tally.passed} passed, ${tally.failed} failed, ${tally.skipped} skipped`)
}
process.exit(failures.length > 0 ? 1 : 0)
