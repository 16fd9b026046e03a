/*
 * Tests the security settings against a fake backend, through the real component and by the
 * English labels a user sees. Each test calls show with stored values and a policy, acts on the
 * controls, then checks either the served config or the parameters of the requests sent. The
 * config object is shared between the backend and the assertions, so a stored change can be read
 * from it directly.
 */
import { cleanup, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { WindowConfig } from '../../../../bridge/windowConfig'
import { createTestBackend } from '../../../core/testBackend'
import { renderWithModels, serveModels, stubHost } from '../../../providers/testProviders'
import { SecurityToggle } from './SecurityToggle'

const backend = createTestBackend()
// Vitest hoists this call above the imports. That works because the backend is touched only when a
// stream is opened, by which time it exists.
vi.mock('../../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))

let config: Record<string, unknown>
beforeEach(() => {
  // A new object for each test, so stored values don't carry over.
  config = serveModels(backend, [], {})
})
afterEach(cleanup)

/**
 * The policy and the stored values must be in place before rendering, as the component reads the
 * policy while it renders.
 */
const show = (stored: Record<string, unknown>, policy: WindowConfig = {}) => {
  stubHost(policy)
  Object.assign(config, stored)
  renderWithModels(<SecurityToggle />)
}
const written = () => backend.paramsOf('_qem/unstable/config/upsert')
const switchNamed = (name: string) => screen.getByRole<HTMLButtonElement>('switch', { name })
const prompt = 'Enable Prompt Injection Detection'
const command = 'Enable Command Injection ML Detection'
const classifier = 'Enable Prompt Injection ML Detection'

// The columns are the policy, the stored value, and whether the switch is then on and locked. '1'
// is neither 'true' nor 'false', so there the stored value holds and the switch stays free.
test.each([
  ['true', false, true, true],
  ['false', true, false, true],
  ['1', true, true, false],
])('the policy "%s" with a stored %s', async (override, stored, isOn, isLocked) => {
  show({ SECURITY_PROMPT_ENABLED: stored }, { SECURITY_PROMPT_ENABLED_OVERRIDE: override })
  await waitFor(() => expect(switchNamed(prompt).getAttribute('aria-checked')).toBe(String(isOn)))
  expect(switchNamed(prompt).disabled).toBe(isLocked)
  expect(screen.queryAllByText(/managed by your organization/)).toHaveLength(isLocked ? 1 : 0)
  // Looked up even when detection is off, so the collapsed section has to stay in the document.
  expect(switchNamed(command).disabled).toBe(!isOn)
})

test('a threshold is stored as a number; an invalid one is replaced by the stored one', async () => {
  show({ SECURITY_PROMPT_ENABLED: true, SECURITY_PROMPT_THRESHOLD: 0.5 })
  const field = screen.getByLabelText<HTMLInputElement>('Detection Threshold')
  await waitFor(() => expect(field.value).toBe('0.5'))
  // Above the range, below it, and empty: Backspace in the cleared field leaves nothing to submit.
  for (const text of ['1.5', '0', '{Backspace}']) {
    await userEvent.clear(field)
    await userEvent.type(field, `${text}{Enter}`)
    await waitFor(() => expect(field.value).toBe('0.5'))
  }
  expect(written()).toEqual([])
  await userEvent.clear(field)
  await userEvent.type(field, '0.01{Enter}')
  // Compared with a number, so storing the text '0.01' would fail.
  await waitFor(() => expect(config.SECURITY_PROMPT_THRESHOLD).toBe(0.01))
})

test('a token is stored as a secret when typed, and removed only by its button', async () => {
  show({ SECURITY_PROMPT_ENABLED: true, SECURITY_COMMAND_CLASSIFIER_ENABLED: true })
  backend.answers['_qem/unstable/config/read'] = () => ({ value: '••••' })
  // Several fields can carry this label; the first belongs to the command classifier, as the key
  // below shows.
  const [field] = screen.getAllByLabelText<HTMLInputElement>('API Token (Optional)')
  if (!field) throw new Error('There is no field')
  await waitFor(() => expect(field.disabled).toBe(false))
  // Passing through the untouched field must not write anything.
  await userEvent.click(field)
  await userEvent.tab()
  expect(written()).toEqual([])

  await userEvent.type(field, 'sesame{Enter}')
  const key = 'SECURITY_COMMAND_CLASSIFIER_TOKEN'
  await waitFor(() => expect(written()).toEqual([{ key, value: 'sesame', isSecret: true }]))
  await waitFor(() => expect([field.value, field.placeholder]).toEqual(['', '••••']))
  // The field has been edited but is empty again on Enter, which must not count as a removal.
  await userEvent.type(field, 'x{Backspace}{Enter}')
  const removed = () => backend.paramsOf('_qem/unstable/config/remove')
  expect(removed()).toEqual([])
  const [removeButton] = screen.getAllByRole('button', { name: 'Delete credential' })
  await userEvent.click(removeButton ?? field)
  await userEvent.click(screen.getByRole('button', { name: 'Yes' }))
  await waitFor(() => expect(removed()).toEqual([{ key, isSecret: true }]))
})

// A prompt model beside a command model, a command model alone, and broken JSON. Only the first
// has a model to start with; the others store an empty one.
test.each([
  ['{"a":{"model_type":"command"},"b":{"model_type":"prompt"}}', 'b', 1],
  ['{"a":{"model_type":"command"}}', '', 1],
  ['{"a":', '', 0],
])('with the models %s the classifier starts with "%s"', async (mapping, model, commandModels) => {
  show(
    { SECURITY_PROMPT_ENABLED: true, SECURITY_COMMAND_CLASSIFIER_ENABLED: true },
    { SECURITY_ML_MODEL_MAPPING: mapping },
  )
  await waitFor(() => expect(switchNamed(classifier).disabled).toBe(false))
  expect(screen.queryAllByText(/Command classifier active/)).toHaveLength(commandModels)
  await userEvent.click(switchNamed(classifier))
  await waitFor(() =>
    expect(config).toMatchObject({
      SECURITY_PROMPT_CLASSIFIER_ENABLED: true,
      SECURITY_PROMPT_CLASSIFIER_MODEL: model,
    }),
  )
})
