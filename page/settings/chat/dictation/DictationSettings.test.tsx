/*
 * Tests the dictation settings through the rendered page against a fake backend. Each test sets
 * the stored configuration and the list of models, renders the settings, acts as a user would and
 * then checks what is shown or what reached the backend. The configuration, the models and the
 * prepared answers are shared variables that are set up anew before each test, and tests change
 * them midway to imitate progress on the backend.
 */
import { cleanup, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { LocalWhisperModel } from '../../../../protocol/records/dictation'
import { getServerCapabilities } from '../../../core/session/serverCapabilities'
import { createTestBackend } from '../../../core/testBackend'
import { renderWithModels, serveModels, stubHost } from '../../../providers/testProviders'
import { DictationSettings } from './DictationSettings'

const backend = createTestBackend()
// Vitest moves this call above the imports, so the factory must not read the backend right away.
// Only the inner function does, when a connection is opened.
vi.mock('../../../core/acp/socketStream', () => ({ openSocketStream: () => backend.stream }))
// Without a factory the module's functions become empty mocks, so each test needs the
// implementation that beforeEach installs.
vi.mock('../../../core/session/serverCapabilities')

/**
 * Builds the full method name of a dictation request: "config" becomes
 * "_qem/unstable/dictation/config".
 */
const wire = (path: string) => `_qem/unstable/dictation/${path}`
/**
 * Returns a function rather than the capabilities, ready to be used as a mock implementation.
 */
const capabilities = (localInference: boolean) => async () => ({
  localInference,
  recipeParameterScopes: true,
})

/**
 * A model that is neither downloaded nor recommended unless the second argument changes that.
 */
const model = (id: string, change: Partial<LocalWhisperModel> = {}): LocalWhisperModel => ({
  id,
  label: id,
  description: '',
  sizeMb: 75,
  downloaded: false,
  downloadInProgress: false,
  recommended: false,
  ...change,
})

/**
 * The served configuration: tests write to it before rendering and find the values that the page
 * has stored in it afterwards.
 */
let config: Record<string, unknown>
let models: LocalWhisperModel[]

// Order matters little here except that the answers below are set after serveModels has been given
// the backend. The device list is an EventTarget because code that watches microphones may listen
// for changes on it.
beforeEach(() => {
  stubHost()
  vi.spyOn(console, 'error').mockReturnValue()
  Object.defineProperty(navigator, 'mediaDevices', {
    configurable: true,
    value: Object.assign(new EventTarget(), { enumerateDevices: async () => [] }),
  })
  vi.mocked(getServerCapabilities).mockImplementation(capabilities(true))
  config = serveModels(backend, [], {})
  models = [model('tiny'), model('base', { recommended: true })]
  const own = { configured: false, description: '', usesProviderConfig: false }
  // The two providers lead to different panels: groq has a configKey and gets the API key form,
  // local gets the list of models.
  backend.answers[wire('config')] = () => ({
    providers: { groq: { ...own, configKey: 'GROQ_API_KEY' }, local: own },
  })
  // Reads the variable at each request, so a test that replaces a model changes what the next
  // reload returns.
  backend.answers[wire('models/list')] = () => ({ models })
})
afterEach(cleanup)

/**
 * The button's accessible name holds both the title and the current choice, so finding it also
 * checks which provider is shown.
 */
const provider = (name: string) =>
  screen.findByRole('button', { name: `Voice Dictation Provider: ${name}` })

// Only a clear answer that no models can run resets the stored provider. A failed request has to
// leave it alone.
test.each([
  ['that runs no models', capabilities(false), 'Disabled', ''],
  ['that does not answer', () => Promise.reject(new Error('Gone')), 'Local', 'local'],
])('the stored local provider with a backend %s', async (_which, answer, shown, stored) => {
  vi.mocked(getServerCapabilities).mockImplementation(answer)
  config.voice_dictation_provider = 'local'
  renderWithModels(<DictationSettings />)
  // The menu sends requests too, so once those have arrived, all earlier ones have.
  const asked = backend.paramsOf(wire('config')).length
  await userEvent.click(await provider(shown))
  // Waits for at least two requests more than were counted right after rendering: with a count of
  // 0, it goes on at 2.
  await waitFor(() => expect(backend.paramsOf(wire('config')).length).toBeGreaterThan(asked + 1))
  expect(config.voice_dictation_provider).toBe(stored)
})

test('an API key is stored as a secret, and a blank one is not stored', async () => {
  config.voice_dictation_provider = 'groq'
  renderWithModels(<DictationSettings />)
  await userEvent.click(await screen.findByRole('button', { name: 'Add API Key' }))
  const field = screen.getByPlaceholderText('Enter your API key')
  await userEvent.type(field, '  {Enter}')
  // The field still holds the two spaces after this, so the text typed next becomes "  sesame "
  // and is trimmed on both sides.
  expect(backend.paramsOf('_qem/unstable/config/upsert')).toEqual([])
  await userEvent.type(field, 'sesame {Enter}')
  await waitFor(() =>
    expect(backend.paramsOf('_qem/unstable/config/upsert')).toEqual([
      { key: 'GROQ_API_KEY', value: 'sesame', isSecret: true },
    ]),
  )
})

test('a running download shows its progress, and its model can be chosen afterwards', async () => {
  config.voice_dictation_provider = 'local'
  models[0] = model('tiny', { downloadInProgress: true })
  const progress = { bytesDownloaded: 1536, totalBytes: 3 * 2 ** 29, progressPercent: 42.4 }
  backend.answers[wire('models/download/progress')] = () => ({
    progress: { ...progress, status: 'downloading' },
  })
  renderWithModels(<DictationSettings />)
  await screen.findByText('42%')
  // 1536 bytes are 1.5KB and appear rounded as 2KB, while 3 * 2 ** 29 bytes are exactly 1.5GB.
  screen.getByText('2KB / 1.5GB')
  // This query fails on more than one match, so it also proves that the running model has no
  // download button.
  screen.getByRole('button', { name: 'Download' })

  // The model is marked as downloaded before the progress says completed, so a reload after
  // completion already finds it.
  models[0] = model('tiny', { downloaded: true })
  backend.answers[wire('models/download/progress')] = () => ({
    progress: { ...progress, status: 'completed' },
  })
  await userEvent.click(await screen.findByRole('radio', { name: 'Tiny' }))
  await waitFor(() => expect(config.LOCAL_WHISPER_MODEL).toBe('tiny'))
})

const failed = {
  bytesDownloaded: 0,
  totalBytes: 0,
  progressPercent: 0,
  status: 'failed',
  error: 'The disk is full',
}

test('a download that fails at once shows the reason and can be retried', async () => {
  config.voice_dictation_provider = 'local'
  backend.answers[wire('models/download')] = () => ({})
  backend.answers[wire('models/download/progress')] = () => ({ progress: failed })
  renderWithModels(<DictationSettings />)
  await userEvent.click(await screen.findByRole('button', { name: 'Download' }))
  // Only the recommended model is listed at this point; the one more is "tiny".
  screen.getByRole('button', { name: 'Show all models (1 more)' })
  await screen.findByText('The disk is full')
  await screen.findByRole('button', { name: 'Download' })
})

test('a model that is not recommended stays visible when its download fails', async () => {
  config.voice_dictation_provider = 'local'
  models[0] = model('tiny', { downloadInProgress: true })
  // The model stops being in use in the same moment as the failure is reported, so a reload alone
  // would give no reason to keep its card visible.
  backend.answers[wire('models/download/progress')] = () => {
    models[0] = model('tiny')
    return { progress: failed }
  }
  renderWithModels(<DictationSettings />)
  // This label appears only when all models are shown although none of the others is in use.
  await screen.findByRole('button', { name: 'Show recommended only' })
  screen.getByText('The disk is full')
})
