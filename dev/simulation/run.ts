/*
 * Runs random users round by round and collects the rounds in which the ledger found faults.
 * simulate does the work and returns the findings; run calls it, prints them with the time taken
 * and returns whether there were none.
 */
import { loadWindow } from './loadWindow'
import { RandomUser } from './randomUser'

/** Number of random actions after which all messages are checked. */
export const roundLength = 60

interface Options {
  /**
   * Number of random actions wanted, rounded up to whole rounds: 100 gives two rounds, so 120
   * actions, and 0 gives none.
   */
  faults: number
  seed: number
  /** Whether to print all steps of failed rounds. */
  printsSteps?: boolean
}

/** Returns the failed rounds, each with the seed that reproduces it. */
export async function simulate({ faults, seed }: Options) {
  // Loaded once for all rounds; each round builds its own World with it.
  const openWindow = await loadWindow()
  const found: { seed: number; faults: readonly string[]; steps: readonly string[] }[] = []
  let events = 0
  let messages = 0
  for (let round = 0; round * roundLength < faults; round += 1) {
    // Consecutive seeds make a round repeatable alone: its own seed with up to 60 actions runs
    // just that one.
    const user = new RandomUser(seed + round, openWindow)
    await user.live(roundLength)
    await user.rest()
    events += user.world.clock.count
    messages += user.ledger.count
    const { steps } = user
    if (user.ledger.faults.length > 0)
      found.push({ seed: seed + round, faults: user.ledger.faults, steps })
  }
  return { found, events, messages }
}

export async function run({ faults, seed, printsSteps }: Options): Promise<boolean> {
  const startedAt = performance.now()
  const { found, events, messages } = await simulate({ faults, seed })
  const seconds = (performance.now() - startedAt) / 1000
  for (const round of found) {
    console.log(`Seed ${round.seed}:`)
    for (const fault of round.faults) console.log(`  ${fault}`)
    if (printsSteps) console.log(round.steps.map((step) => `    ${step}`).join('\n'))
  }
  console.log(
    `${faults} faults on ${messages} messages in ${seconds.toFixed(1)} seconds, ${events} events`,
  )
  console.log(found.length === 0 ? 'Nothing went wrong.' : `${found.length} rounds went wrong.`)
  return found.length === 0
}
