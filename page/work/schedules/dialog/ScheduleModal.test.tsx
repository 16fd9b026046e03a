import { RequestError } from '@agentclientprotocol/sdk/unstable'
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { IntlProvider } from 'react-intl'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestBackend, stubBridge } from '../../../core/testBackend'
import { leaveScreen } from '../../../ui/useUnsavedQuestion'
import { ScheduleModal } from './ScheduleModal'

const backend = createTestBackend()
vi.mock('../../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

const recipe = (title: string) => ({ title, description: 'Does it', prompt: 'Do it' })
const link = (config: string) => `qem://recipe?config=${config}`
const selectRecipeFile = vi.fn()
const onSubmit = vi.fn()
const onClose = vi.fn()

beforeEach(() => {
  Object.assign(stubBridge(), { selectRecipeFile })
  backend.answers['_qem/unstable/recipes/decode'] = ({ deeplink }) => ({
    recipe: recipe(String(deeplink)),
  })
  backend.answers['_qem/unstable/recipes/parse'] = ({ content }) => ({
    recipe: recipe(String(content)),
  })
})
afterEach(() => {
  cleanup()
  vi.clearAllMocks()
})

const open = (initialDeepLink?: string) =>
  render(
    <IntlProvider locale="en">
      <ScheduleModal
        isOpen
        onSubmit={onSubmit}
        onClose={onClose}
        initialDeepLink={initialDeepLink}
      />
    </IntlProvider>,
  )
const submit = () => userEvent.click(screen.getByRole('button', { name: 'Create Schedule' }))
const name = () => screen.getByLabelText(/^Name:/)
const cron = '0 0 14 * * *'

test('each source keeps its recipe, and a stale response for an earlier link is dropped', async () => {
  const answer = backend.hold('_qem/unstable/recipes/decode')
  open(link('Old'))
  const field = screen.getByRole('textbox', { name: 'Deep link' })
  expect(field).toHaveProperty('value', link('Old'))
  backend.answers['_qem/unstable/recipes/decode'] = () => ({ recipe: recipe('Weekly Report!') })
  fireEvent.change(field, { target: { value: link('New') } })
  await screen.findByText('Title: Weekly Report!')
  answer({ recipe: recipe('Old') })

  selectRecipeFile.mockResolvedValue({
    filePath: '/a.yml',
    file: 'Tidy up',
    error: null,
    found: true,
  })
  const user = userEvent.setup()
  await user.click(screen.getByRole('tab', { name: 'YAML' }))
  fireEvent.change(name(), { target: { value: 'Mine' } })
  await submit()
  expect(screen.getByRole('alert').textContent).toBe('Please provide a valid recipe source.')
  const browse = () => user.click(screen.getByRole('button', { name: 'Browse for YAML file...' }))
  await browse()
  await screen.findByText('Selected: /a.yml')
  expect(name()).toHaveProperty('value', 'Mine')
  fireEvent.change(name(), { target: { value: '' } })
  await browse()
  await vi.waitFor(() => expect(name()).toHaveProperty('value', 'tidy-up'))
  await user.click(screen.getByRole('tab', { name: 'Deep link' }))
  await submit()
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith({
    sourceType: 'deeplink',
    id: 'weekly-report-',
    recipe: expect.objectContaining({ title: 'Weekly Report!' }),
    cron,
  })

  fireEvent.change(name(), { target: { value: 'Mine' } })
  await user.click(screen.getByRole('tab', { name: 'YAML' }))
  await user.click(screen.getByRole('tab', { name: 'Deep link' }))
  expect(name()).toHaveProperty('value', 'Mine')

  const leave = vi.fn()
  act(() => leaveScreen(leave))
  expect(leave).not.toHaveBeenCalled()
  await user.click(screen.getByRole('button', { name: 'Yes' }))
  expect(leave).toHaveBeenCalledOnce()
})

test('a link is read again after switching sources has interrupted it', async () => {
  const answer = backend.hold('_qem/unstable/recipes/decode')
  open(link('x'))
  const user = userEvent.setup()
  await user.click(screen.getByRole('tab', { name: 'YAML' }))
  answer({ recipe: recipe('Report') })
  await user.click(screen.getByRole('tab', { name: 'Deep link' }))
  await screen.findByText('Title: Report')
})

test.each([
  ['/a.YAML', {}, /^Invalid file type/],
  ['/a.yaml', { found: false }, 'Failed to read the selected file.'],
  ['/a.yaml', { file: 'broken' }, 'This is no recipe'],
])('the file %s with %j is rejected', async (filePath, changes, reason) => {
  vi.spyOn(console, 'error').mockReturnValue()
  backend.answers['_qem/unstable/recipes/parse'] = () => {
    throw new RequestError(-32603, 'Internal error', 'This is no recipe')
  }
  selectRecipeFile.mockResolvedValue({ filePath, file: '', error: null, found: true, ...changes })
  open()
  await userEvent.click(screen.getByRole('button', { name: 'Browse for YAML file...' }))
  expect(await screen.findByText(reason)).toBeTruthy()
  fireEvent.change(name(), { target: { value: ' ' } })
  await submit()
  expect(screen.getByRole('alert').textContent).toBe('Schedule ID is required.')
  expect(onSubmit).not.toHaveBeenCalled()
})

test('a saved recipe that has a schedule is rejected; Escape keeps the dialog open', async () => {
  const saved = (id: string, schedule_cron?: string) => ({
    ...{ id, schedule_cron, file_path: '', last_modified: '' },
    recipe: recipe(id),
  })
  backend.answers['_qem/unstable/recipes/list'] = () => ({
    recipes: [saved('Free'), saved('Busy', cron)],
  })
  open()
  const user = userEvent.setup()
  await user.click(screen.getByRole('tab', { name: 'Saved recipes' }))
  await user.click(await screen.findByRole('combobox', { name: 'Saved recipes' }))
  await user.click(screen.getByText('Busy (already scheduled)'))
  expect(screen.getByRole('alert').textContent).toMatch(/^This recipe already has a schedule/)
  await user.keyboard('{ArrowDown}')
  await user.click(screen.getByText('Free'))
  await user.keyboard('{Escape}')
  expect(onClose).not.toHaveBeenCalled()
  await submit()
  expect(onSubmit).toHaveBeenCalledExactlyOnceWith({ sourceType: 'saved', recipeId: 'Free', cron })
})
