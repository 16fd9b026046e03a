// `npm test`: sets up what is missing, then style, imports, types, unit tests and tests through real
// windows.
// `npm test -- check|unit|e2e` runs one part, `npm test -- unit chooseStep` the files of that name.
import { spawnSync } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { join, relative } from 'node:path'
import { ensureChromium } from './chromium.mjs'
import { ensurePackages, fail } from './setup.mjs'

const parts = ['check', 'unit', 'e2e']
const [wanted, ...names] = process.argv.slice(2)
if (wanted && !parts.includes(wanted)) {
  fail(`"${wanted}" is no part of the tests. There are ${parts.join(', ')}.`)
}

const isLinux = process.platform === 'linux'
// On Windows these tests would use the developer's own profile, and can't end what they start.
if (wanted === 'e2e' && process.platform === 'win32') {
  fail('The tests through real windows run on Linux, and most of them on macOS.')
}

const tally = { passed: 0, failed: 0, skipped: 0 }
/** Repeated at the end of the output, where they are easy to find. */
const failures = []

/** Runs a script with this Node: programs in `node_modules/.bin` need a shell on Windows. */
const run = (script, args = [], env = {}) => {
  const options = { stdio: 'inherit', env: { ...process.env, ...env } }
  const { status } = spawnSync(process.execPath, [script, ...args], options)
  if (status !== 0) failures.push([script, ...args.slice(0, 3)].join(' '))
}

function runTests(config, env) {
  const report = join('out', `${config}.${process.pid}.json`)
  mkdirSync('out', { recursive: true })
  const reporters = ['--reporter=default', '--reporter=json', `--outputFile.json=${report}`]
  run('node_modules/vitest/vitest.mjs', ['run', '--config', config, ...reporters, ...names], env)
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
if (wanted !== 'check') process.env.QEM_CHROMIUM = ensureChromium()

if (!wanted || wanted === 'check') {
  run('node_modules/@biomejs/biome/bin/biome', ['check', '--error-on-warnings', '.'])
  run('scripts/checkImports.mjs')
  run('scripts/checkTypes.mjs')
}
if (!wanted || wanted === 'unit') runTests('vitest.config.ts')
if (wanted === 'e2e' || (!wanted && isLinux)) {
  const { build } = await import('./build.mjs')
  runTests('e2e/vitest.config.ts', { QEM_BUILD: await build() })
}

for (const failure of failures) console.error(`\nFailed: ${failure}`)
if (!wanted && !isLinux) {
  console.log('The tests through real windows were left out: a whole run of them needs Linux.')
}
if (wanted !== 'check') {
  console.log(`${tally.passed} passed, ${tally.failed} failed, ${tally.skipped} skipped`)
}
process.exit(failures.length > 0 ? 1 : 0)
