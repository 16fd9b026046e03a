/*
 * Checks that reading `_meta` tolerates bad input: malformed optional members vanish, while a
 * notification lacking something required is dropped as a whole.
 */
import { expect, test } from 'vitest'
import { readToolNotification, readUpdateMeta } from './acpMeta'

test("a malformed member counts as absent and doesn't affect the others", () => {
  const qem = {
    created: 5,
    messageId: 7,
    steer: false,
    mcpApp: { toolName: 't' },
    activeRunId: null,
  }
  // `messageId` is no string, `steer` may only be true, and `mcpApp` lacks its `resourceUri`. Null
  // is a valid `activeRunId` and stays. `toEqual` ignores members that are undefined.
  expect(readUpdateMeta({ qem })).toEqual({ created: 5, activeRunId: null })
  for (const meta of [undefined, null, 'text', { qem: [] }])
    expect(readUpdateMeta(meta)).toEqual({})
})

// A wrong `logger` or `total` is merely left out. Null counts as `data`, but a missing `data` does
// not.
test.each([
  [{ type: 'message', params: { level: 'info', data: null, logger: 1 } }, true],
  [{ type: 'message', params: { level: 'info' } }, false],
  [{ type: 'progress', params: { progressToken: 1, progress: 0.5, total: '9' } }, true],
  [{ type: 'live_output', params: { sequence: 1, chunks: [{ stream: 'in' }] } }, false],
  [{ type: 'unheard_of', params: {} }, false],
])('tool notification %j counts: %s', (toolNotification, counts) => {
  expect(readToolNotification({ toolNotification }) !== undefined).toBe(counts)
})
