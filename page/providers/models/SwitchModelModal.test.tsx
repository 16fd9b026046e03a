import { act, cleanup, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestBackend } from '../../core/testBackend'
import { renderWithModels, serveModels, stubHost, testModel, testProvider } from '../testProviders'
import { SwitchModelModal } from './SwitchModelModal'

const backend = createTestBackend()
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const steps = () =>
  backend.paramsOf('session/set_config_option').map(({ configId, value }) => [configId, value])
const savedEfforts = () => backend.paramsOf('_qem/unstable/preferences/save')

beforeEach(() => {
  stubHost()
  const providers = [
    testProvider('ollama', { models: [testModel('qwen'), testModel('qwen-thinks', true)] }),
    testProvider('openai', { models: [testModel('gpt-4o-mini'), testModel('gpt-4o')] }),
    testProvider('off', { configured: false }),
  ]
  serveModels(backend, providers, { providerId: 'ollama', modelId: 'qwen' })
})
afterEach(cleanup)

const provider = () => screen.getByRole('combobox', { name: 'Provider, type to search' })
const model = () => screen.getByRole('combobox', { name: 'Select a model, type to search' })
const optionNames = () => screen.getAllByRole('option').map(({ textContent }) => textContent)

function openDialog(properties: Partial<Parameters<typeof SwitchModelModal>[0]> = {}) {
  const onClose = vi.fn()
  const setView = vi.fn()
  renderWithModels(
    <SwitchModelModal sessionId="s" setView={setView} onClose={onClose} {...properties} />,
  )
  return { onClose, setView }
}

const submit = () => userEvent.click(screen.getByRole('button', { name: 'Select model' }))

test('by keyboard, another provider and its best model are chosen; the old model becomes recent', async () => {
  const settings = stubHost()
  const onModelSelected = vi.fn()
  const { onClose } = openDialog({ onModelSelected })
  await screen.findByText('OLLAMA')
  provider().focus()
  await userEvent.keyboard('{ArrowDown}')
  expect(optionNames()).toEqual(['OLLAMA', 'OPENAI', 'Use other provider'])
  await userEvent.keyboard('openai{Enter}')
  await screen.findByText('gpt-4o')
  await submit()
  await waitFor(() => expect(onClose).toHaveBeenCalledOnce())
  expect(steps()).toEqual([
    ['provider', 'openai'],
    ['model', 'gpt-4o'],
  ])
  expect(onModelSelected).toHaveBeenCalledWith('gpt-4o', 'openai')
  expect(settings.recentModels).toEqual([{ provider: 'ollama', model: 'qwen' }])
})

test('a reasoning model is used with the chosen thinking effort', async () => {
  openDialog()
  await screen.findByText('qwen')
  await userEvent.type(model(), 'thinks{Enter}')
  const effort = await screen.findByRole('combobox', { name: 'Thinking Effort' })
  expect(screen.getByText('Off - No extended thinking')).toBeTruthy()
  await userEvent.type(effort, 'medium{Enter}')
  await submit()
  await waitFor(() => expect(steps().at(-1)).toEqual(['thinking_effort', 'medium']))
  expect(savedEfforts()).toEqual([{ values: [{ key: 'qemThinkingEffort', value: 'medium' }] }])
})

test('a change that ends after its dialog was closed does not close another one', async () => {
  const onModelSelected = vi.fn()
  const { onClose } = openDialog({ onModelSelected })
  await screen.findByText('qwen')
  const answer = backend.hold('session/set_config_option')
  await submit()
  await userEvent.keyboard('{Escape}')
  expect(onClose).toHaveBeenCalledOnce()
  cleanup()
  answer({ configOptions: [] })
  await waitFor(() => expect(onModelSelected).toHaveBeenCalled())
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(onClose).toHaveBeenCalledOnce()
})

test('a cleared model stays empty, and an unlisted name can be typed', async () => {
  const { onClose } = openDialog()
  await screen.findByText('qwen')
  await waitFor(() => expect(model()).toHaveProperty('disabled', false))
  model().focus()
  await userEvent.keyboard('{Backspace}')
  await submit()
  await screen.findByText('Please select or enter a model')
  expect(onClose).not.toHaveBeenCalled()

  await userEvent.type(model(), 'my/own')
  expect(optionNames()).toEqual(['Use: "my/own"'])
  await userEvent.keyboard('{Enter}')
  await submit()
  await waitFor(() => expect(steps().at(-1)).toEqual(['model', 'my/own']))
})

test.each([
  [
    'the backend fails to list them',
    () => {
      const list = backend.answers['_qem/unstable/providers/list']
      backend.answers['_qem/unstable/providers/list'] = (params) => {
        if (params.providerIds) throw new Error('No route')
        return list?.(params)
      }
    },
  ],
  [
    'the provider could not be reached',
    () => {
      serveModels(backend, [testProvider('openai', { lastRefreshError: 'No route' })], {})
    },
  ],
])('a model can be typed when %s', async (_why, fail) => {
  fail()
  openDialog({ initialProvider: 'openai' })
  await screen.findByText('Could not contact provider')
  await userEvent.type(screen.getByLabelText('Custom model name'), ' o9 ')
  await submit()
  await waitFor(() => expect(steps().at(-1)).toEqual(['model', 'o9']))
})

test('an error shows when the providers cannot be listed', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  backend.answers['_qem/unstable/providers/list'] = () => {
    throw new Error('No route')
  }
  openDialog()
  expect((await screen.findByRole('alert')).textContent).not.toBe('')
})

test('with predefined models, the chosen one is used with its own settings', async () => {
  const models = [
    { name: 'one', provider: 'ollama' },
    {
      name: 'two',
      provider: 'openai',
      alias: 'Two (recommended)',
      request_params: { thinking_effort: 'high' },
    },
  ]
  stubHost({ QEM_PREDEFINED_MODELS: JSON.stringify(models) })
  openDialog()
  await submit()
  expect(screen.getByText('Please select a model')).toBeTruthy()
  await userEvent.click(screen.getByRole('radio', { name: /Two/ }))
  await submit()
  await waitFor(() => expect(steps().at(-1)).toEqual(['thinking_effort', 'high']))
  expect(savedEfforts()).toEqual([])
})

test('Escape closes an open list first, then the dialog', async () => {
  const { onClose } = openDialog()
  await screen.findByText('OLLAMA')
  provider().focus()
  await userEvent.keyboard('{ArrowDown}{Escape}')
  expect(screen.queryAllByRole('option')).toEqual([])
  expect(onClose).not.toHaveBeenCalled()
  await act(() => userEvent.keyboard('{Escape}'))
  expect(onClose).toHaveBeenCalledOnce()
})
