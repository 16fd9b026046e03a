/*
 * Drives the recipe editor as a user would, by typing and pressing buttons, against a test backend
 * that records requests. The cases cover links, template parameters, conflicting and failed saves,
 * sub-recipes and the question about unsaved input. Each starts with the default answers from
 * beforeEach and replaces those it wants to delay, fail or fill with recipes. Results are read
 * from the screen, from the onClose mock and from the recorded save requests.
 */
import { act, cleanup, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { createRef } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestBackend } from '../../../core/testBackend'
import { renderInWindow, serveExtensions, stubHost } from '../../../extensions/testExtensions'
import { leaveScreen } from '../../../ui/useUnsavedQuestion'
import { recipe, recipeMethod, serveRecipes } from '../testRecipes'
import { CreateEditRecipeModal } from './CreateEditRecipeModal'

const backend = createTestBackend()
// Vitest moves this call above the imports. That works because `backend` is read only when a
// stream is opened, by which time it is set.
vi.mock('../../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const createChatWindow = vi.fn()

beforeEach(() => {
  stubHost()
  Object.assign(hostBridge, { createChatWindow })
  serveExtensions(backend, [])
  serveRecipes(backend)
  vi.spyOn(console, 'error').mockReturnValue()
})
afterEach(cleanup)

/**
 * Returns the onClose mock, whose argument tells a saved recipe (true) from a discarded one
 * (false).
 */
function openEditor(properties: Partial<Parameters<typeof CreateEditRecipeModal>[0]> = {}) {
  const onClose = vi.fn()
  renderInWindow(<CreateEditRecipeModal isOpen onClose={onClose} {...properties} />)
  return onClose
}
/**
 * A string name must match in full, so 'Save Recipe' doesn't find 'Save & Run Recipe'.
 */
const press = (name: string) => userEvent.click(screen.getByRole('button', { name }))
/**
 * A function, since the list grows during a test. An empty list means that no save was sent.
 */
const saved = () => backend.paramsOf(recipeMethod('save'))

test('stale responses never replace the link to the current recipe', async () => {
  // Holds each request open together with its title, so that the test can choose the order of the
  // answers.
  const requests: [title: string, answer: (value: object) => void][] = []
  backend.answers[recipeMethod('encode')] = (params) =>
    new Promise((answer) => requests.push([(params.recipe as typeof recipe).title, answer]))
  openEditor({ recipe })
  await userEvent.type(screen.getByTestId('title-input'), '!')
  await vi.waitUntil(() => requests.length === 2)
  // Answers the newer request first and the outdated one last. If the last answer won, the link
  // would end in "Greeter" without the exclamation mark.
  for (const [title, answer] of requests.reverse()) answer({ deeplink: title })
  await screen.findByText('qem://recipe?config=Greeter!')
  await userEvent.type(screen.getByTestId('title-input'), '?')
  // The previous link no longer fits the title, so it must disappear at once and not only when the
  // next answer comes.
  expect(screen.getByText('Generating deeplink...')).toBeTruthy()
})

test('a placeholder becomes a parameter when its field loses the focus, also by a click on Save', async () => {
  serveRecipes(backend, [{ id: 'r1', recipe }])
  const onClose = openEditor({ recipe, recipeId: 'r1' })
  await userEvent.click(screen.getByText('Advanced Options'))
  await userEvent.click(screen.getByTestId('prompt-input'))
  // user-event reads two opening braces as one typed brace, so this types " {{name}} and {{".
  await userEvent.keyboard(' {{{{name}} and {{{{')
  // The first placeholder is complete, but the focus is still in the field.
  expect(screen.queryByRole('region', { name: 'name' })).toBeNull()
  await userEvent.keyboard('more}}')
  await userEvent.tab()
  expect(screen.getByRole('region', { name: 'name' })).toBeTruthy()
  await press('Save & Run Recipe')
  await waitFor(() => expect(onClose).toHaveBeenCalledExactlyOnceWith(true))
  // Both placeholders are saved as parameters, in the order in which they appear in the prompt.
  expect(saved()).toMatchObject([
    { id: 'r1', recipe: { parameters: [{ key: 'name' }, { key: 'more' }] } },
  ])
  expect(createChatWindow).toHaveBeenCalledExactlyOnceWith({ recipeId: 'r1' })
})

test('an activity and a parameter that were typed but not added are saved too', async () => {
  openEditor({ recipe })
  await userEvent.click(screen.getByText('Advanced Options'))
  await userEvent.type(screen.getByLabelText('Add new activity...'), 'Begin')
  // Neither text is confirmed with Enter or an add button before saving.
  await userEvent.type(screen.getByLabelText('Enter parameter name...'), 'team')
  await press('Save Recipe')
  await vi.waitUntil(() => saved().length > 0)
  expect(saved()).toMatchObject([
    { recipe: { activities: ['Begin'], parameters: [{ key: 'team' }] } },
  ])
})

test('a recipe that was changed elsewhere is only overwritten by a second save', async () => {
  // The backend holds a newer prompt than the recipe with which the editor is opened, which makes
  // the conflict.
  serveRecipes(backend, [{ id: 'r1', recipe: { ...recipe, prompt: 'Newer' } }])
  const onClose = openEditor({ recipe, recipeId: 'r1' })
  await press('Save Recipe')
  await screen.findByText(/has changed meanwhile/)
  // The first attempt sends nothing and leaves the dialog open; it only shows the message.
  expect([saved(), onClose.mock.calls]).toEqual([[], []])
  await press('Save Recipe')
  await waitFor(() => expect(onClose).toHaveBeenCalledExactlyOnceWith(true))
})

test('a recipe that was deleted elsewhere is added again', async () => {
  const onClose = openEditor({ recipe, recipeId: 'r1' })
  await press('Save Recipe')
  await waitFor(() => expect(onClose).toHaveBeenCalledExactlyOnceWith(true))
  // The expected request has no id, so sending the old 'r1' along would fail here.
  expect(saved()).toEqual([{ recipe: expect.objectContaining({ title: 'Greeter' }) }])
})

test('a scheduled recipe gets no parameter that only a user could fill in', async () => {
  // Nobody is there to fill in a value when a schedule starts the recipe, so a new placeholder
  // must block the save.
  serveRecipes(backend, [{ id: 'r1', recipe, schedule_cron: '0 0 9 * * *' }])
  openEditor({ recipe, recipeId: 'r1' })
  await userEvent.click(screen.getByText('Advanced Options'))
  await userEvent.type(screen.getByTestId('prompt-input'), ' {{{{team}}')
  await press('Save Recipe')
  await screen.findByText(/can't ask for "team"/)
  expect(saved()).toEqual([])
})

test('the input survives a failed save, and Escape asks before discarding it', async () => {
  const onClose = openEditor({ isCreateMode: true })
  await userEvent.type(screen.getByTestId('title-input'), 'New')
  await userEvent.type(screen.getByTestId('description-input'), 'Something')
  // The instructions are still missing, so the form isn't complete.
  expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Save Recipe' }).disabled).toBe(true)
  await userEvent.type(screen.getByTestId('instructions-input'), 'Do it')
  // Kept to let the second attempt succeed after the forced failure.
  const works = backend.answers[recipeMethod('save')]
  backend.answers[recipeMethod('save')] = () => {
    throw new Error('The disk is full')
  }
  await press('Save Recipe')
  await screen.findByText(/^Failed to save recipe: /)
  await userEvent.keyboard('{Escape}')
  const question = await screen.findByRole('dialog', { name: 'Unsaved Changes' })
  await userEvent.click(within(question).getByRole('button', { name: 'No' }))
  // Answering No returns to the editor with the input intact, as the save below proves.
  expect(onClose).not.toHaveBeenCalled()
  if (works) backend.answers[recipeMethod('save')] = works
  await press('Save Recipe')
  await waitFor(() => expect(onClose).toHaveBeenCalledExactlyOnceWith(true))
  // Looks at the last request, whatever the failed attempt left in the list.
  expect(saved().at(-1)).toMatchObject({ recipe: { title: 'New', instructions: 'Do it' } })
})

test('a slowly created sub-recipe is added to the current list and closes no other dialog', async () => {
  openEditor({ recipe })
  await userEvent.click(screen.getByText('Advanced Options'))
  await press('Create New Subrecipe')
  for (const name of ['Name', 'Recipe Title', 'Recipe Description', 'Instructions'])
    await userEvent.type(screen.getByRole('textbox', { name }), 'slow')
  // Delays the answer to the save until the test calls `answer`, so other sub-recipes can be added
  // in between.
  const answer = backend.hold(recipeMethod('save'))
  await press('Create & Add Subrecipe')
  // Closes the dialog of the slow sub-recipe while its save is still pending.
  await userEvent.keyboard('{Escape}')
  await press('Add Existing')
  await userEvent.type(screen.getByLabelText(/^Name/), 'quick')
  await userEvent.type(screen.getByLabelText(/^Path/), '/quick.yaml')
  await press('Add Subrecipe')
  await press('Add Existing')
  // A third dialog is open and half filled when the slow answer arrives.
  await userEvent.type(screen.getByLabelText(/^Name/), 'half')
  answer({ id: 'slow', file_name: 'slow.yaml', file_path: '/slow.yaml' })
  await screen.findByText('/slow.yaml')
  // The late result must extend the list as it is now. Adding it to the list from when the save
  // began would drop the quick one.
  expect(screen.getByText('/quick.yaml')).toBeTruthy()
  expect(screen.getByLabelText(/^Name/)).toHaveProperty('value', 'half')
})

test('leaving the screen asks before it discards a half-written sub-recipe', async () => {
  // Passing a draft makes the editor's own input outlive the screen, but the half-written
  // sub-recipe isn't part of it and still needs the question.
  openEditor({ recipe, draft: createRef() })
  await userEvent.click(screen.getByText('Advanced Options'))
  await press('Create New Subrecipe')
  await userEvent.type(screen.getByRole('textbox', { name: 'Instructions' }), 'Half a page')
  const leave = vi.fn()
  act(() => leaveScreen(leave))
  expect(leave).not.toHaveBeenCalled()
  act(() => screen.getByRole('button', { name: 'Yes' }).click())
  expect(leave).toHaveBeenCalledOnce()
})

test("two sub-recipes can't have the same name", async () => {
  const sub = { name: 'scan', path: '/scan.yaml', sequential_when_repeated: false }
  openEditor({ recipe: { ...recipe, sub_recipes: [sub] } })
  await userEvent.click(screen.getByText('Advanced Options'))
  await press('Add Existing')
  await userEvent.type(screen.getByLabelText(/^Name/), 'scan')
  await userEvent.type(screen.getByLabelText(/^Path/), '/other.yaml')
  await press('Add Subrecipe')
  await screen.findByText('Duplicate Name')
  // Typing appends, so the name becomes "scan2" and is accepted.
  await userEvent.type(screen.getByLabelText(/^Name/), '2')
  await press('Add Subrecipe')
  await press('Delete subrecipe scan')
  await press('Save Recipe')
  await vi.waitUntil(() => saved().length > 0)
  expect(saved()).toMatchObject([{ recipe: { sub_recipes: [{ name: 'scan2' }] } }])
})
