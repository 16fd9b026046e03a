// @vitest-environment node
import { afterAll, beforeAll, expect, onTestFinished, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { secret, startAgent, type TestAgent } from '../../../dev/agent/testAgent'
import { ensureRecipeTrusted } from './askForRecipeTrust'
import {
  answerRecipeConsent,
  getPendingRecipeConsentRequests,
  subscribeRecipeConsentRequests,
} from './pendingRecipeQuestions'
import { parseRecipeDeeplink, recipeToDeeplink } from './recipeLinks'
import { deleteRecipe, listRecipes, parseRecipe, saveRecipe } from './recipes'

let agent: TestAgent
/**
 * Plays the host's memory of accepted recipes, keyed by their JSON. It lasts for the whole file,
 * so a test that expects a question needs a recipe that no earlier test has accepted.
 */
const accepted = new Set<string>()
beforeAll(async () => {
  agent = await startAgent()
  vi.stubGlobal('WebSocket', WebSocket)
  vi.stubGlobal('hostBridge', {
    getAcpUrl: async () => `ws://${agent.address}/acp?token=${encodeURIComponent(secret)}`,
    hasAcceptedRecipeBefore: async (recipe: object) => accepted.has(JSON.stringify(recipe)),
    // `add` returns the set itself, which `!!` turns into true.
    recordRecipeHash: async (recipe: object) => !!accepted.add(JSON.stringify(recipe)),
  })
  // Keeps the log quiet and records the calls, from which the link tests read why a link was
  // turned down.
  vi.spyOn(console, 'error').mockReturnValue()
})
afterAll(() => agent.stop())

const recipe = { version: '1.0.0', title: 'Tidy up', description: 'Tidies', prompt: 'Tidy up here' }

test('a recipe survives being encoded as a link and decoded again', async () => {
  const link = await recipeToDeeplink(recipe)
  // No second equals sign may follow, so a prefix that was added twice would fail here.
  expect(link).toMatch(/^qem:\/\/recipe\?config=[^=]+$/)
  // The space and the line break around the link stand for careless copying; `parseRecipeDeeplink`
  // trims them.
  expect(await parseRecipeDeeplink(` ${link}\n`)).toEqual(recipe)
})

test.each([
  ['https://example.com', 'Invalid deeplink format'],
  ['qem://recipe?config=', 'No recipe configuration found in deeplink'],
  ['qem://recipe?config=rubbish', 'The link holds no recipe'],
  [{ ...recipe, description: '' }, 'Recipe is missing required fields'],
  [{ ...recipe, prompt: '' }, 'Recipe must have either instructions or prompt'],
])('%j is no usable link', async (wrong, reason) => {
  // A recipe with an empty field has to be encoded first, since the check for required fields runs
  // only on what the backend has decoded.
  const link = typeof wrong === 'string' ? wrong : await recipeToDeeplink(wrong)
  expect(await parseRecipeDeeplink(link)).toBeNull()
  const error = expect.objectContaining({ message: expect.stringContaining(reason) })
  expect(console.error).toHaveBeenLastCalledWith('Failed to parse deeplink:', error)
})

test('the library stores a recipe, leaving out an empty list of extensions', async () => {
  const { id, fileName } = await saveRecipe({ ...recipe, extensions: [] })
  expect(fileName).toBe('tidy-up.yaml')
  // Two calls at the same time share one request, so both get the very same array, not just an
  // equal one.
  const [first, second] = await Promise.all([listRecipes(), listRecipes()])
  expect(first).toBe(second)
  expect(first).toMatchObject([{ id, recipe }])
  // `toMatchObject` ignores additional properties, so the missing list needs a check of its own.
  expect(first[0]?.recipe).not.toHaveProperty('extensions')
  await deleteRecipe(id)
  expect(await listRecipes()).toEqual([])
})

test('a file with an empty list of extensions runs like the same recipe from the library', async () => {
  const content = 'title: Tidy up\ndescription: Tidies\nprompt: Tidy\nextensions: []'
  expect(await parseRecipe(content)).not.toHaveProperty('extensions')
})

test("a file that is no recipe fails with the backend's reason", async () => {
  // The `s` flag lets the dot match line breaks, as the reason may span several lines.
  await expect(parseRecipe('title: Alone')).rejects.toThrow(/This is no recipe.*description/s)
})

test('the user is asked about a new recipe, but not about an accepted one', async () => {
  const { id: recipeId } = await saveRecipe({ ...recipe, title: 'New' })
  onTestFinished(() => deleteRecipe(recipeId))
  const answer = async (trusted: boolean) => {
    // Polls until a request is pending: the callback gives false for an empty list and the list
    // itself otherwise.
    const [request] = await vi.waitUntil(() => {
      const pending = getPendingRecipeConsentRequests()
      return pending.length > 0 && pending
    })
    expect(request).toMatchObject({ recipe: { title: 'New' }, hasSecurityWarnings: false })
    if (request) answerRecipeConsent(request.id, trusted)
    return request?.id ?? ''
  }
  const onChange = vi.fn()
  const stop = subscribeRecipeConsentRequests(onChange)

  // The expectation is attached before the answer is given, so the rejection is handled as soon as
  // it happens.
  const refused = expect(ensureRecipeTrusted({ recipeId })).rejects.toThrow('not trusted')
  const id = await answer(false)
  await refused
  // A second answer to the same id finds nothing to resolve and tells no subscriber. The count
  // stays at 2: one call when the request appeared, one when it was answered.
  answerRecipeConsent(id, true)
  expect(onChange).toHaveBeenCalledTimes(2)

  const trusted = ensureRecipeTrusted({ recipeId })
  await answer(true)
  await trusted
  // The recipe is known as accepted by now, so no request is published: 2 calls from the refusal
  // and 2 from the acceptance make 4.
  await ensureRecipeTrusted({ recipeId })
  expect(onChange).toHaveBeenCalledTimes(4)
  stop()
})

test('a deleted recipe cannot be started; a plain chat needs none', async () => {
  await expect(ensureRecipeTrusted({ recipeId: 'gone.yaml' })).rejects.toThrow(
    'Recipe gone.yaml was not found in the recipe library',
  )
  // Without an id or a link it resolves before the host or the user is asked.
  await ensureRecipeTrusted({})
})
