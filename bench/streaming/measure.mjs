import { median, watchMainThread } from '../mainThread.mjs'

const chunks = 500
const edge = 50
const rounds = 5

/**
 * Measures drawing a reply while it streams in: late chunks against early ones, our view against
 * another library's.
 */
export async function measureStreaming(page) {
  const worked = await watchMainThread(page)
  const feed = (from, to) => page.evaluate(([a, b]) => window.bench.feed(a, b), [from, to])

  async function stream(view) {
    await page.evaluate((name) => window.bench.mount(name), view)
    const start = await worked()
    await feed(0, edge)
    const afterFirst = await worked()
    await feed(edge, chunks - edge)
    const beforeLast = await worked()
    await feed(chunks - edge, chunks)
    const end = await worked()
    await page.evaluate(() => window.bench.unmount())
    return { total: end - start, growth: (end - beforeLast) / (afterFirst - start) }
  }

  const growths = []
  const shares = []
  for (let round = 0; round <= rounds; round++) {
    const own = await stream('own')
    const other = await stream('streamdown')
    // The first round only warms up the page.
    if (round === 0) continue
    growths.push(own.growth)
    shares.push(own.total / other.total)
  }
  return [
    `Streaming a reply of 100 KB in ${chunks} chunks, medians of ${rounds} rounds:`,
    `  last ${edge} chunks against the first ${edge}: ${median(growths).toFixed(2)} (aim: 1.2 at most)`,
    `  in all against streamdown: ${median(shares).toFixed(2)} (aim: 0.5 at most)`,
  ]
}
