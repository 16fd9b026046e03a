import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { cleanup, screen, waitFor, within } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useLocation } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { chatQueueStore } from '../../../core/queue/chatQueueStore'
import {
  answerRecipeConsent,
  getPendingRecipeConsentRequests,
} from '../../../core/recipes/pendingRecipeQuestions'
import { createTestBackend } from '../../../core/testBackend'
import { renderInWindow, serveExtensions, stubHost } from '../../../extensions/testExtensions'
import { describeRuns } from '../../schedules/cron/describeCron'
import { recipe, recipeMethod, serveRecipes } from '../testRecipes'
import { exportFileName } from './exportFileName'
import { RecipesView } from './RecipesView'

const backend = createTestBackend()
vi.mock('../../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const host = {
  hasAcceptedRecipeBefore: async () => true,
  showMessageBox: vi.fn(async () => ({ response: 1 })),
  showSaveDialog: vi.fn(async () => ({ canceled: false, filePath: '/home/greeter.yaml' })),
  writeFile: vi.fn(async () => false),
}
const fail = (reason: string) => () => {
  throw new RequestError(1, 'Internal error', reason)
}

beforeEach(() => {
  stubHost({ QEM_WORKING_DIR: '/work' })
  Object.assign(hostBridge, host)
  serveExtensions(backend, [])
  serveRecipes(backend, [
    { recipe },
    { recipe: { ...recipe, title: 'Report' }, slash_command: 'weekly' },
  ])
  vi.spyOn(console, 'error').mockReturnValue()
})
afterEach(cleanup)

test.each([
  ['My Recipe!', 'my-recipe.yaml'],
  ['周报', 'recipe.yaml'],
  ['', 'recipe.yaml'],
])('the suggested file name for "%s" is %s', (title, name) => {
  expect(exportFileName(title)).toBe(name)
})

test.each([
  ['0 0 14 * * *', 'at 02:00 pm'],
  ['whenever', 'whenever'],
])('the schedule %j is described as %j', (cron, text) => {
  expect(describeRuns(cron)).toBe(text)
})

const press = async (name: string, title = 'Greeter') => {
  const card = await screen.findByRole('group', { name: title })
  await userEvent.click(within(card).getByRole('button', { name }))
}

test('a rejected slash command shows the reason in its dialog, and the list stays', async () => {
  renderInWindow(<RecipesView />)
  await press('Add slash command')
  backend.answers[recipeMethod('slash-command')] = fail('/weekly belongs to another recipe')
  await userEvent.keyboard('weekly{Enter}')
  const dialog = screen.getByRole('dialog', { name: 'Slash Command' })
  await within(dialog).findByText('/weekly belongs to another recipe')
  backend.answers[recipeMethod('slash-command')] = () => ({})
  await userEvent.keyboard(' 2{Enter}')
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(backend.paramsOf(recipeMethod('slash-command')).at(-1)).toEqual({
    id: 'Greeter',
    slash_command: 'weekly 2',
  })
  expect(screen.getByRole('group', { name: 'Report' })).toBeTruthy()
})

test.each([
  [100, /copied to clipboard/],
  [2100, /too long .* Windows/],
])('copying a link of more than %i characters tells "%s"', async (length, text) => {
  Object.assign(hostBridge, { writeClipboardText: async () => {} })
  backend.answers[recipeMethod('encode')] = () => ({ deeplink: 'x'.repeat(length) })
  renderInWindow(<RecipesView />)
  await press('Share recipe')
  await userEvent.click(screen.getByRole('menuitem', { name: 'Copy Deeplink' }))
  await screen.findByText(text)
})

test('a recipe gets a slash command only once the user trusts it', async () => {
  Object.assign(hostBridge, { hasAcceptedRecipeBefore: async () => false })
  backend.answers[recipeMethod('scan')] = () => ({ has_security_warnings: false })
  renderInWindow(<RecipesView />)
  await press('Add slash command')
  await userEvent.keyboard('weekly{Enter}')
  await waitFor(() => expect(getPendingRecipeConsentRequests()).toHaveLength(1))
  answerRecipeConsent(getPendingRecipeConsentRequests()[0]?.id ?? '', false)
  await waitFor(() =>
    expect(screen.getByRole('button', { name: 'Save' })).not.toHaveProperty('disabled', true),
  )
  expect(backend.paramsOf(recipeMethod('slash-command'))).toEqual([])
})

test('a recipe that the user doesn’t trust is not started, and the library stays', async () => {
  Object.assign(hostBridge, { hasAcceptedRecipeBefore: async () => false })
  backend.answers[recipeMethod('scan')] = () => ({ has_security_warnings: false })
  const visited = new Set<string>()
  const Visit = () => void visited.add(useLocation().key)
  renderInWindow(
    <>
      <Visit />
      <RecipesView />
    </>,
  )
  await press('Use recipe')
  await waitFor(() => expect(getPendingRecipeConsentRequests()).toHaveLength(1))
  answerRecipeConsent(getPendingRecipeConsentRequests()[0]?.id ?? '', false)
  await waitFor(() => expect(document.querySelector('[aria-busy=true]')).toBeNull())
  expect(backend.paramsOf('session/new')).toEqual([])
  expect(visited.size).toBe(1)
})

test('a slow change only closes its own dialog', async () => {
  renderInWindow(<RecipesView />)
  await press('Add slash command')
  const answer = backend.hold(recipeMethod('slash-command'))
  await userEvent.keyboard('greet{Enter}{Escape}')
  await press('Add schedule', 'Report')
  answer({})
  await screen.findByText('Slash command saved')
  expect(screen.getByRole('dialog', { name: 'Add Schedule' })).toBeTruthy()
})

test('a change that fails after its dialog was closed is reported', async () => {
  renderInWindow(<RecipesView />)
  await press('Add slash command')
  const answer = backend.hold(recipeMethod('slash-command'))
  await userEvent.keyboard('weekly{Enter}{Escape}')
  answer(Promise.reject(new RequestError(1, 'Internal error', 'The name is taken')))
  await screen.findByText('The name is taken')
})

test('a failed deletion shows its error until a reload; a successful one removes the recipe', async () => {
  renderInWindow(
    <main>
      <RecipesView />
    </main>,
  )
  const works = backend.answers[recipeMethod('delete')]
  backend.answers[recipeMethod('delete')] = fail('The file is locked')
  await press('Delete recipe')
  await screen.findByText('The file is locked')
  await userEvent.click(screen.getByRole('button', { name: 'Try Again' }))
  if (works) backend.answers[recipeMethod('delete')] = works
  host.showMessageBox.mockResolvedValueOnce({ response: 0 })
  await press('Delete recipe')
  expect(screen.getByRole('group', { name: 'Greeter' })).toBeTruthy()
  await press('Delete recipe')
  await waitFor(() => expect(screen.queryByRole('group', { name: 'Greeter' })).toBeNull())
  await waitFor(() => expect(screen.getByRole('group').contains(document.activeElement)).toBe(true))
})

test('a recipe runs even if the user leaves the page before its chat is created', async () => {
  const create = backend.hold('session/new')
  const { unmount } = renderInWindow(<RecipesView />)
  await press('Use recipe')
  await waitFor(() => expect(backend.paramsOf('session/new')).toHaveLength(1))
  unmount()
  create({ sessionId: 's1', _meta: { recipe } })
  await waitFor(() =>
    expect(chatQueueStore.getSnapshot('s1').messages).toMatchObject([{ content: 'Hello' }]),
  )
})

test('a failed export is reported', async () => {
  backend.answers[recipeMethod('to-yaml')] = () => ({ yaml: 'title: Greeter' })
  renderInWindow(<RecipesView />)
  await press('Share recipe')
  await userEvent.click(screen.getByRole('menuitem', { name: 'Export to File' }))
  await screen.findByText('Export failed')
  expect(host.writeFile).toHaveBeenCalledExactlyOnceWith('/home/greeter.yaml', 'title: Greeter')
})

test('unsaved changes survive leaving the page', async () => {
  const { unmount } = renderInWindow(<RecipesView />)
  await press('Edit recipe')
  await userEvent.type(screen.getByTestId('title-input'), ' 2')
  unmount()
  renderInWindow(<RecipesView />)
  expect(screen.getByTestId<HTMLInputElement>('title-input').value).toBe('Greeter 2')
  await userEvent.click(screen.getByRole('button', { name: 'Save Recipe' }))
  await screen.findByRole('group', { name: 'Greeter 2' })
  expect(backend.paramsOf(recipeMethod('save'))).toMatchObject([{ id: 'Greeter' }])
})
