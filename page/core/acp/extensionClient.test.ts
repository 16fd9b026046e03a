/*
 * Tests the generated client with a mock in place of the connection. They check what is sent under
 * which wire name, and what becomes of a valid, an ignored, an invalid and a failed answer.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createExtensionClient } from './extensionClient'

const request = vi.fn()
const client = createExtensionClient({ request })
// `void` matters: Vitest would take a function returned from `beforeEach`, here the mock itself,
// for a cleanup to call.
beforeEach(() => void request.mockReset())

test('sends the params unchanged and returns the validated result', async () => {
  // The unknown key `later` is dropped from the answer but kept in the params, which aren't
  // checked.
  request.mockResolvedValueOnce({ runId: 'r', messageId: 'm', later: 1 })
  const params = { sessionId: 's', expectedRunId: 'r', later: 1 }
  expect(await client.sessionSteer_unstable(params)).toEqual({ runId: 'r', messageId: 'm' })
  expect(request).toHaveBeenCalledExactlyOnceWith('_qem/unstable/session/steer', params)
})

test('returns undefined for methods without a result, whatever the backend sends', async () => {
  request.mockResolvedValueOnce({ some: 'thing' })
  expect(await client.sessionArchive_unstable({ sessionId: 's' })).toBeUndefined()
})

test('the error for an invalid result names the method and every invalid field', async () => {
  // Two faults in one entry: `id` is a number and `file_path` is absent. Both must appear in the
  // one message.
  request.mockResolvedValueOnce({ recipes: [{ id: 1, recipe: { title: 'T', description: 'D' } }] })
  await expect(client.recipesList_unstable({})).rejects.toThrow(
    /recipes\/list .*recipes\[0\]\.id: .*recipes\[0\]\.file_path: /,
  )
})

test("passes on the backend's own error", async () => {
  const error = new Error('Invalid params')
  request.mockRejectedValueOnce(error)
  await expect(client.defaultsRead_unstable({})).rejects.toBe(error)
})
