// `npm run faults`: lets a random user write messages while everything breaks around them, and tells
// where each message is in the end. Exits with 1 when one is lost or arrived twice.
// `npm run faults -- --faults 1000 --seed 7` repeats a run, as far as time lets it.
// `npm run faults -- --simulated` does without real windows, and repeats a run exactly: the code that
// decides about messages runs in virtual time, with stand-ins for the agent, the network and the
// storage. `--steps` prints what happened before a fault.
import { spawn } from 'node:child_process'
import { availableParallelism } from 'node:os'
import { fileURLToPath } from 'node:url'
import { parseArgs } from 'node:util'
import { ensureChromium } from './chromium.mjs'
import { ensurePackages } from './setup.mjs'

const { values } = parseArgs({
  options: {
    simulated: { type: 'boolean' },
    /** Uses this process only. */
    alone: { type: 'boolean' },
    faults: { type: 'string' },
    /** Prints every step of the user. */
    steps: { type: 'boolean' },
    seed: { type: 'string', default: String(Date.now() % 100_000) },
  },
})
const { simulated, steps: printsSteps } = values
const seed = Number(values.seed)
const faults = Number(values.faults ?? (simulated ? 100_000 : 1000))

async function load(file) {
  const { runnerImport } = await import('vite')
  return (await runnerImport(file, { configFile: false })).module
}

async function breakRealWindows() {
  process.env.QEM_CHROMIUM = ensureChromium()
  const { build } = await import('./build.mjs')
  process.env.QEM_BUILD = await build()
  return (await load('./e2e/faults/run.ts')).run({ faults, seed, printsSteps })
}

/** As many as one process does in half a minute. */
const mostAtOnce = 10_000

/** Long runs are shared out among the processors. */
async function simulate() {
  const { run, roundLength } = await load('./dev/simulation/run.ts')
  if (values.alone || faults <= mostAtOnce) return run({ faults, seed, printsSteps })
  const count = Math.min(availableParallelism(), Math.ceil(faults / mostAtOnce))
  const rounds = Math.ceil(faults / roundLength / count)
  const shares = Array.from({ length: count }, (_, index) => {
    const share = ['--faults', rounds * roundLength, '--seed', seed + index * rounds]
    const given = ['--simulated', '--alone', ...share, ...(printsSteps ? ['--steps'] : [])]
    const child = spawn(process.execPath, [fileURLToPath(import.meta.url), ...given], {
      stdio: 'inherit',
    })
    return new Promise((resolve) => child.on('exit', (code) => resolve(code === 0)))
  })
  return (await Promise.all(shares)).every(Boolean)
}

ensurePackages()
process.exit((await (simulated ? simulate() : breakRealWindows())) ? 0 : 1)
