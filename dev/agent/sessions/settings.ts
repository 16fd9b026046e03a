import type { SessionConfigOption } from '@agentclientprotocol/sdk/unstable'
import { findProvider, isConfigured, listProviders, modelEntries } from '../providers/providers'
import { configuration } from '../state/configuration'
import { changeSession, type SessionRecord } from './sessions'

const efforts = ['off', 'low', 'medium', 'high', 'max']

export function defaultSettings() {
  const { QEM_PROVIDER, QEM_MODEL, QEM_THINKING_EFFORT } = configuration.read()
  const providerId = QEM_PROVIDER ?? ''
  const provider = listProviders().find(({ id }) => id === providerId)
  return {
    providerId,
    modelId: QEM_MODEL ?? provider?.defaultModel ?? '',
    thinkingEffort: typeof QEM_THINKING_EFFORT === 'string' ? QEM_THINKING_EFFORT : 'off',
  }
}

export function settingOptions(session: SessionRecord): SessionConfigOption[] {
  const provider = listProviders().find(({ id }) => id === session.providerId)
  const models = provider ? modelEntries(provider) : []
  return [
    {
      id: 'provider',
      name: 'Provider',
      type: 'select',
      currentValue: session.providerId,
      options: listProviders()
        .filter(isConfigured)
        .map(({ id, name }) => ({ value: id, name })),
    },
    {
      id: 'model',
      name: 'Model',
      category: 'model',
      type: 'select',
      currentValue: session.modelId,
      options: models.map(({ id, name }) => ({ value: id, name })),
    },
    {
      id: 'thinking_effort',
      name: 'Thinking effort',
      category: 'thought_level',
      type: 'select',
      currentValue: session.thinkingEffort,
      options: efforts.map((effort) => ({ value: effort, name: effort })),
    },
  ]
}

export function changeSetting(sessionId: string, option: string, value: string): SessionRecord {
  return changeSession(sessionId, (session) => {
    if (option === 'provider') {
      const provider = findProvider(value)
      if (!isConfigured(provider)) throw new Error(`${provider.name} is not configured`)
      session.providerId = value
      session.modelId = provider.defaultModel
    } else if (option === 'model') {
      // Models that aren't listed are allowed.
      session.modelId = value
    } else if (option === 'thinking_effort' && efforts.includes(value)) {
      session.thinkingEffort = value
    } else throw new Error(`${option} can't be set to "${value}"`)
  })
}
