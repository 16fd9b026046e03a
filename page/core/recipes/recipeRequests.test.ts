/*
 * Runs the recipe requests against a test backend whose answers can be held back or replaced. One
 * test checks that a change to the library cuts later callers off from a list requested earlier,
 * the other that a link comes out complete in both forms a backend may return.
 */
import { expect, test, vi } from 'vitest'
import { createTestBackend, stubBridge } from '../testBackend'
import { recipeToDeeplink } from './recipeLinks'
import { deleteRecipe, listRecipes } from './recipes'

const backend = createTestBackend()
vi.mock('../acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
stubBridge()
const method = (name: string) => `_qem/unstable/recipes/${name}`

test('a list requested before a deletion is not used after it', async () => {
  const recipe = { title: 'T', description: 'D' }
  const entry = { id: 'r1', recipe, file_path: '/r1.yaml', last_modified: '' }
  const answer = backend.hold(method('list'))
  const before = listRecipes()
  // The first request must have reached the backend, where it is held, before the deletion makes
  // `listRecipes` forget it.
  await vi.waitUntil(() => backend.paramsOf(method('list')).length === 1)
  await deleteRecipe('r1')
  backend.answers[method('list')] = () => ({ recipes: [] })
  expect(await listRecipes()).toEqual([])
  answer({ recipes: [entry] })
  expect(await before).toHaveLength(1)
})

test.each(['abc', 'qem://recipe?config=abc'])(
  'the answer %s becomes a complete link',
  async (answer) => {
    backend.answers[method('encode')] = () => ({ deeplink: answer })
    expect(await recipeToDeeplink({ title: 'T', description: 'D' })).toBe('qem://recipe?config=abc')
  },
)
