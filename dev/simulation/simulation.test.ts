/*
 * Runs twenty rounds with the seeds 1 to 20 and expects no faults.
 */
import { expect, test } from 'vitest'
import { simulate } from './run'

test('no message is lost or sent twice, whatever breaks around it', async () => {
  const { found } = await simulate({ faults: 1200, seed: 1 })
  expect(found.map(({ seed, faults }) => [`seed ${seed}`, ...faults])).toEqual([])
})
