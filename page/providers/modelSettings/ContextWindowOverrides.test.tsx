/*
 * Tests the editor for context window sizes against a simulated backend. `config` is the object
 * that this backend serves, so tests change it to act as another client and read it to see what
 * was stored. The helpers open the editor and submit its form as a user would.
 */
import { cleanup, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestBackend } from '../../core/testBackend'
import { Toasts } from '../../ui/toasts/Toasts'
import { renderWithModels, serveModels, stubHost } from '../testProviders'
import { ContextWindowOverrides } from './ContextWindowOverrides'
import { parseContextOverrides } from './contextOverrides'

const backend = createTestBackend()
// Reads `backend` only when a stream is opened, because vitest moves this mock above the
// declaration of the constant.
vi.mock('../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
const wire = (path: string) => `_qem/unstable/config/${path}`
const key = 'MODEL_CONTEXT_OVERRIDES'
const saved = 'Saved. Takes effect on the next turn.'

let config: Record<string, unknown>

beforeEach(() => {
  stubHost()
  // Silences the errors that the component logs when a change fails on purpose.
  vi.spyOn(console, 'error').mockReturnValue()
  config = serveModels(backend, [], { providerId: 'ollama', modelId: 'qwen' })
})
afterEach(cleanup)

async function openEditor() {
  renderWithModels(
    <>
      <ContextWindowOverrides />
      <Toasts />
    </>,
  )
  await screen.findByText('Current model: ollama/qwen')
}

/**
 * Fills both fields and submits with Enter. An empty text leaves its field cleared.
 */
async function enter(model: string, size: string) {
  const fields = [screen.getByLabelText('Provider/model'), screen.getByLabelText(/^Window size/)]
  for (const [position, text] of [model, size].entries()) {
    const field = fields[position]
    if (!field) throw new Error('A field is missing')
    await userEvent.clear(field)
    if (text) await userEvent.type(field, text)
  }
  await userEvent.keyboard('{Enter}')
}

// Spaces around keys and sizes are dropped, and " 2e5 " counts as 200,000. Only the first slash
// splits provider and model, so "a/e/f" is valid. Zero, fractions, keys with inner spaces and keys
// with an empty half are left out.
test('valid overrides are read, invalid ones left out', () => {
  const stored = {
    ' a/b ': ' 2e5 ',
    'a/b/c': '200.000',
    'a b/c': 5,
    'a/c': 0,
    'a/d': 12.5,
    'a/e/f': 7,
    '/g': 1,
    'h/': 1,
  }
  expect(parseContextOverrides(stored)).toEqual({
    'a/b': 200_000,
    'a/b/c': 200_000,
    'a/e/f': 7,
  })
  // Stored values of another shape count as no overrides.
  for (const value of [null, [5], 'a/b']) expect(parseContextOverrides(value)).toEqual({})
})

test('changing one override keeps those stored by others in the meantime', async () => {
  config[key] = { 'ollama/qwen': 5 }
  await openEditor()
  await screen.findByDisplayValue('5')
  // Acts as another client that adds an override after the editor has loaded. Saving must
  // therefore start from the stored value, not from the one on screen.
  config[key] = { 'ollama/qwen': 5, 'new/one': 9 }
  await enter('ollama/qwen', '1e6')
  await screen.findByText(saved)
  expect(config[key]).toEqual({ 'ollama/qwen': 1_000_000, 'new/one': 9 })

  await userEvent.click(screen.getByRole('button', { name: 'Remove new/one' }))
  await waitFor(() => expect(config[key]).toEqual({ 'ollama/qwen': 1_000_000 }))
  // The note about the earlier save must go, or it would seem to describe the removal.
  expect(screen.queryByText(saved)).toBeNull()
  await userEvent.click(screen.getByRole('button', { name: 'Remove ollama/qwen' }))
  await screen.findByText('No overrides set. All models use automatic detection.')
  // Removing the last override removes the whole setting, rather than storing an empty object.
  expect(config).not.toHaveProperty(key)
})

test.each(['read', 'upsert'])(
  'a failed %s changes nothing and does not show as saved',
  async (step) => {
    await openEditor()
    await enter('ollama/qwen', '5')
    await screen.findByText(saved)
    // The first save has succeeded by now, so its size of 5 must survive and its note must
    // disappear.
    backend.answers[wire(step)] = () => {
      throw new Error('The backend is gone')
    }
    await enter('ollama/qwen', '6')
    await waitFor(() => expect(document.querySelector('.Toastify__toast--error')).toBeTruthy())
    expect(config[key]).toEqual({ 'ollama/qwen': 5 })
    expect(screen.queryByText(saved)).toBeNull()
  },
)

test.each([
  ['ollama', '5', 'Use the form provider/model.'],
  ['ollama/qwen', '1,000', 'Enter a positive whole number of tokens.'],
  ['ollama/qwen', '', 'Enter a positive whole number of tokens.'],
])('"%s" with the size "%s" is refused', async (model, size, reason) => {
  await openEditor()
  await enter(model, size)
  await screen.findByText(reason)
  // Refused input does not reach the backend.
  expect(backend.paramsOf(wire('upsert'))).toEqual([])
})
