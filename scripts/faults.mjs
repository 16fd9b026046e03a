// `npm run faults`: lets a random user write messages while everything breaks around them, and tells
// where each message is in the end. Exits with 1 when one is lost or arrived twice.
// `npm run faults -- --faults 1000 --seed 7` repeats a run, as far as time lets it.
import { parseArgs } from 'node:util'
import { ensureChromium, ensurePackages } from './setup.mjs'

const { values } = parseArgs({
  options: {
    faults: { type: 'string', default: '1000' },
    /** Prints every step of the user. */
    steps: { type: 'boolean' },
    seed: { type: 'string', default: String(Date.now() % 100_000) },
  },
})
ensurePackages()
process.env.QEM_CHROMIUM = ensureChromium()
const { build } = await import('./build.mjs')
process.env.QEM_BUILD = await build()
const { runnerImport } = await import('vite')
const { module } = await runnerImport('./e2e/faults/run.ts', { configFile: false })
const { faults, seed, steps } = values
const isSafe = await module.run({ faults: Number(faults), seed: Number(seed), tellsSteps: steps })
process.exit(isSafe ? 0 : 1)
