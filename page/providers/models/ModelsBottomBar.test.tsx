import { cleanup, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { type ComponentProps, useState } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestBackend } from '../../core/testBackend'
import { renderWithModels, serveModels, stubHost, testModel, testProvider } from '../testProviders'
import { ModelsBottomBar } from './ModelsBottomBar'

const backend = createTestBackend()
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

beforeEach(() => {
  const providers = [
    testProvider('ollama', { models: [testModel('qwen')] }),
    testProvider('openai', { models: [testModel('o4', true)] }),
  ]
  serveModels(backend, providers, { providerId: 'ollama', modelId: 'llama' })
})
afterEach(cleanup)

type Props = Partial<ComponentProps<typeof ModelsBottomBar>>

/** Stands in for the composer, which remembers the model of its session. */
function Composer(props: Props) {
  const [chosen, setChosen] = useState({ model: 'qwen', provider: 'ollama' })
  return (
    <ModelsBottomBar
      sessionId="s"
      setView={() => {}}
      sessionModel={chosen.model}
      sessionProvider={chosen.provider}
      onModelChanged={setChosen}
      sessionLoaded
      {...props}
    />
  )
}

const openMenu = (name: string) => userEvent.click(screen.getByRole('button', { name }))
const items = () => screen.getAllByRole('menuitem').map(({ textContent }) => textContent)

test('a recent model is chosen with one click, and the previous one becomes recent', async () => {
  const recentModels = [
    { provider: 'ollama', model: 'qwen' },
    { provider: 'openai', model: 'o4' },
  ]
  const settings = stubHost({}, { recentModels })
  renderWithModels(<Composer />)
  await openMenu('qwen')
  expect(items()).toEqual(['o4 — openai', 'Change Model'])
  await userEvent.click(screen.getByRole('menuitem', { name: 'o4 — openai' }))

  await screen.findByRole('button', { name: 'o4' })
  expect(backend.paramsOf('session/set_config_option').map(({ value }) => value)).toEqual([
    'openai',
    'o4',
    'off',
  ])
  expect(settings.recentModels).toEqual(recentModels)
  await openMenu('o4')
  expect(items()).toEqual(['qwen — ollama', 'Change Model'])
})

test.each([
  ['another model answered', { provider: 'ollama', requestedModel: 'qwen' }, 'qwen-2', true],
  ['the answer is of another choice', { provider: 'ollama', requestedModel: 'llama' }, 'x', false],
  ['the model itself answered', { provider: 'ollama', requestedModel: 'qwen' }, 'qwen', false],
])('%s', async (_case, asked, resolvedModel, isShown) => {
  stubHost()
  renderWithModels(<Composer latestInference={{ ...asked, resolvedModel }} />)
  await openMenu('qwen')
  expect(screen.queryByText('Resolved model') !== null).toBe(isShown)
})

test('the dialog opens after the menu has closed, and returns the focus to its button', async () => {
  stubHost()
  renderWithModels(<Composer />)
  await openMenu('qwen')
  await userEvent.click(screen.getByRole('menuitem', { name: 'Change Model' }))
  await screen.findByRole('dialog', { name: 'Switch models' })
  expect(screen.queryByRole('menu')).toBeNull()
  await userEvent.keyboard('{Escape}')
  await waitFor(() =>
    expect(document.activeElement).toBe(screen.getByRole('button', { name: 'qwen' })),
  )
})
