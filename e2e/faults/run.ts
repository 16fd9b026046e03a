import { setTimeout as delay } from 'node:timers/promises'
import { nameOf } from './places'
import { RandomUser } from './RandomUser'

interface Options {
  faults: number
  seed: number
  /** Prints every step of the user. */
  tellsSteps?: boolean
}

/** Faults in a row, after which everything has to come to rest. */
const roundLength = 90

/** The same row of numbers from 0 to 1 for the same seed. */
function createRandom(seed: number): () => number {
  let state = seed
  return () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }
}

/** What is wrong with the places of a message, if anything. */
function judge(found: readonly string[], isTakenBack: boolean): string {
  if (found.length > 1) return 'DOUBLED'
  if (found.includes('home screen')) return 'LEFT OVER'
  return found.length === 0 && !isTakenBack ? 'LOST' : ''
}

async function runRound({ faults, seed, tellsSteps }: Options): Promise<boolean> {
  const random = createRandom(seed)
  const startedAt = Date.now()
  const user = await RandomUser.start(random)
  try {
    for (let fault = 0; fault < faults; fault += 1) {
      await user.doSomething()
      await delay(100 + 400 * random())
    }
    const places = await user.findMessages()
    if (tellsSteps) console.log(user.history().join('\n'))
    const isTakenBack = (number: number) => user.given.has(number) || user.refused.has(number)
    const rows = user.numbers().map((number) => {
      const found = Object.entries(places).flatMap(([place, numbers]) =>
        numbers.filter((one) => one === number).map(() => place),
      )
      return { number, found, verdict: judge(found, isTakenBack(number)) }
    })
    const bad = rows.filter(({ verdict }) => verdict)
    const count = (place: string) => rows.filter(({ found }) => found[0] === place).length
    const summary = Object.keys(places).map((place) => `${count(place)} ${place}`)
    const minutes = ((Date.now() - startedAt) / 60_000).toFixed(1)
    console.log(`Seed ${seed}: ${faults} faults on ${rows.length} messages in ${minutes} minutes`)
    console.log(`  ${summary.join(', ')}, ${user.given.size} taken back by the user or the agent`)
    for (const { number, found, verdict } of bad) {
      console.log(`  ${nameOf(number)} ${verdict}: ${found.join(' and ') || 'nowhere'}`)
      for (const line of user.history(number)) console.log(`    ${line}`)
    }
    return bad.length === 0
  } catch (error) {
    console.log(user.history().join('\n'))
    throw error
  } finally {
    await user.end()
  }
}

/** True when every message is in one place in the end. */
export async function run(options: Options): Promise<boolean> {
  let isSafe = true
  for (let done = 0, round = 0; done < options.faults; done += roundLength, round += 1)
    isSafe =
      (await runRound({
        ...options,
        seed: options.seed + round,
        faults: Math.min(roundLength, options.faults - done),
      })) && isSafe
  console.log(isSafe ? 'No message is lost or doubled.' : 'Messages are lost or doubled.')
  return isSafe
}
