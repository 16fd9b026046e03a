import { median, watchMainThread } from '../mainThread.mjs'

const rounds = 7
const chunkLength = 200
const edge = 50 * chunkLength
const long = 100_000
const endless = 1_000_000
const seconds = 5

/** Measures drawing a reply that is a single block: one table, or text without a break. */
export async function measureBlocks(page) {
  const worked = await watchMainThread(page)
  const call = (name, ...args) =>
    page.evaluate(([name, args]) => window.bench[name](...args), [name, args])

  /** Cost of the last chunks of a long table relative to the first. */
  async function tableGrowth() {
    await call('mount', 'table', long)
    const start = await worked()
    await call('draw', 0, edge)
    const afterFirst = await worked()
    await call('draw', edge, long - edge)
    const beforeLast = await worked()
    await call('draw', long - edge, long)
    const end = await worked()
    await call('finish', long, false)
    return (end - beforeLast) / (afterFirst - start)
  }

  /** Share of the time in which the main thread is busy. */
  async function shareOfTime(name) {
    const from = endless - seconds * 50 * chunkLength
    await call('mount', name, endless)
    await call('receive', from, 0.5)
    const [start, began] = [await worked(), performance.now()]
    const length = await call('receive', from, seconds)
    const share = ((await worked()) - start) / ((performance.now() - began) / 1000)
    await call('finish', length, true)
    return share
  }

  const growths = []
  const shares = { table: [], paragraph: [], chinese: [], quotation: [], code: [] }
  for (let round = 0; round < rounds; round++) {
    growths.push(await tableGrowth())
    for (const [name, found] of Object.entries(shares)) found.push(await shareOfTime(name))
  }
  return [
    `A reply that is one block, medians of ${rounds} rounds:`,
    `  a table of 100 KB, last 50 chunks against the first 50: ${median(growths).toFixed(2)} (aim: 2 at most)`,
    '  the part of the time that drawing takes while 1 MB streams (aim: 0.25 at most):',
    ...Object.entries(shares).map(([name, found]) => `    ${name}: ${median(found).toFixed(2)}`),
  ]
}
