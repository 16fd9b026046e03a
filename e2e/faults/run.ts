import { setTimeout as delay } from 'node:timers/promises'
import { nameOf } from './places'
import { RandomUser } from './randomUser'

interface Options {
  faults: number
  seed: number
  /** Prints every step of the user. */
  printsSteps?: boolean
}

/** Faults per round. At the end of a round every message is looked for. */
const roundLength = 90

/** Returns a random generator that repeats its numbers (0 to 1) for the same seed. */
function createRandom(seed: number): () => number {
  let state = seed
  return () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }
}

/** Describes what is wrong with a message that was found in these places. Empty when nothing is. */
function judge(found: readonly string[], isTakenBack: boolean): string {
  if (found.length > 1) return 'DOUBLED'
  if (found.includes('home screen')) return 'LEFT OVER'
  return found.length === 0 && !isTakenBack ? 'LOST' : ''
}

async function runRound({ faults, seed, printsSteps }: Options): Promise<boolean> {
  const random = createRandom(seed)
  const startedAt = Date.now()
  const user = await RandomUser.start(random)
  try {
    for (let fault = 0; fault < faults; fault += 1) {
      await user.doSomething()
      await delay(100 + 400 * random())
    }
    const places = await user.findMessages()
    if (printsSteps) console.log(user.history().join('\n'))
    const isTakenBack = (number: number) =>
      user.takenBack.has(number) || user.pendingEdits.has(number)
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
    console.log(
      `  ${summary.join(', ')}, ${user.takenBack.size} taken back by the user or the agent`,
    )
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

/** Resolves with true when every message ended up in exactly one place. */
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
