import { median, watchMainThread } from '../mainThread.mjs'

const short = 50
const long = 5000
const messagesPerTurn = 4
/** Longer sessions draw only this many messages and leave out the middle. */
const maxDrawn = 220
const chunks = 100
const rounds = 7

/** Measures how a session's length affects opening it and drawing each streamed chunk. */
export async function measureOpening(page) {
  const worked = await watchMainThread(page)

  async function open(length, round) {
    const turns = Math.floor(length / messagesPerTurn)
    const id = `${length}-${round}`
    const call = (name, ...args) =>
      page.evaluate(([name, args]) => window.bench[name](...args), [name, args])
    await call('prepare', id, turns)
    const start = await worked()
    await call('open', id, turns)
    const shown = await worked()
    await call('settle', Math.min(maxDrawn, turns * messagesPerTurn))
    await call('stream', id, 1)
    const settled = await worked()
    await call('stream', id, chunks)
    const end = await worked()
    await call('close')
    return { opening: shown - start, streaming: end - settled }
  }

  const openings = []
  const streamings = []
  for (let round = 0; round <= rounds; round++) {
    const few = await open(short, round)
    const many = await open(long, round)
    // The first round only warms up the page.
    if (round === 0) continue
    openings.push(many.opening / few.opening)
    streamings.push(many.streaming / few.streaming)
  }
  return [
    `A session of ${long} messages against one of ${short}, medians of ${rounds} rounds:`,
    `  until the newest messages show: ${median(openings).toFixed(2)} (aim: 1.5 at most)`,
    `  drawing ${chunks} streamed chunks: ${median(streamings).toFixed(2)}`,
  ]
}
