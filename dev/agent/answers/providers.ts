import { setTimeout } from 'node:timers/promises'
import { messages } from '../../../protocol/fromBackend'
import type { CustomProviderSpec } from '../../../protocol/records/customProviders'
import type { Provider } from '../providers/builtin'
import { catalogue } from '../providers/catalogue'
import { findModel } from '../providers/models'
import {
  customKeyName,
  customProviders,
  findProvider,
  isAvailable,
  isConfigured,
  listProviders,
  modelEntries,
  refreshModels,
  statusOf,
  storedValue,
  toProviderEntry,
} from '../providers/providers'
import type { Viewer } from '../sessions/live'
import { mask, storeValue } from '../state/configuration'
import { slug } from '../state/files'
import type { Answers } from './answers'

type Names = Extract<keyof Answers, `providers${string}`>

/** Simulated sign-ins succeed by themselves after this time. */
const signInMs = 3000

const findProviders = (ids: string[]) =>
  listProviders().filter(({ id }) => ids.length === 0 || ids.includes(id))

const changed = (provider: Provider) => ({
  providerId: provider.id,
  status: statusOf(provider),
  refresh: refreshModels([provider.id]),
})

function saveCustom(
  id: string,
  { apiKey, ...spec }: CustomProviderSpec,
): ReturnType<typeof changed> {
  customProviders.change((all) => {
    all[id] = { models: [], headers: {}, ...spec }
  })
  if (apiKey) storeValue({ name: customKeyName(id), secret: true }, apiKey)
  return changed(findProvider(id))
}

function readCustom(id: string) {
  const spec = customProviders.read()[id]
  if (!spec) throw new Error(`${findProvider(id).name} is no provider of your own`)
  return spec
}

export const providerAnswers: Pick<Answers, Names> = {
  providersList: ({ providerIds }) => ({
    entries: findProviders(providerIds).map(toProviderEntry),
  }),
  providersSupportedModelsList: ({ providerId }) => ({
    providerId,
    models: modelEntries(findProvider(providerId)).map(({ id }) => id),
  }),
  providersCatalogList: ({ format }) => ({
    providers: catalogue
      .filter((entry) => !format || entry.format === format)
      .map((entry) => ({ ...entry, modelCount: entry.models.length })),
  }),
  providersCatalogTemplate: ({ providerId }) => {
    const template = catalogue.find((entry) => entry.providerId === providerId)
    if (!template) throw new Error(`The catalogue has no ${providerId}`)
    return { template }
  },
  providersSetupCatalogList: () => ({
    providers: listProviders()
      .filter(({ type }) => type !== 'Custom')
      .map((provider) => ({
        providerId: provider.id,
        name: provider.name,
        description: provider.description,
        category: provider.program ? 'agent' : 'model',
        acp: provider.program !== undefined,
        setupMethod: provider.setup,
        fields: provider.keys.map((key) => ({
          key: key.name,
          label: key.name,
          secret: key.secret,
          required: key.required,
          defaultValue: key.default,
        })),
        binaryName: provider.program,
        group: provider.type === 'Preferred' ? 'default' : 'additional',
        showOnlyWhenInstalled: false,
        supportsInstall: false,
        supportsAuth: provider.keys.some((key) => key.oauthFlow),
        supportsAuthStatus: false,
      })),
  }),

  providersCustomCreate: (spec) => {
    const name = `custom_${slug(spec.displayName).replaceAll('-', '_')}`
    const taken = customProviders.read()
    let id = name
    for (let number = 2; id in taken; number++) id = `${name}_${number}`
    return saveCustom(id, spec)
  },
  providersCustomRead: ({ providerId }) => {
    const { preservesThinking, ...spec } = readCustom(providerId)
    const apiKeyEnv = customKeyName(providerId)
    return {
      provider: {
        ...spec,
        providerId,
        apiKeyEnv,
        apiKeySet: storedValue({ name: apiKeyEnv, secret: true }) !== undefined,
        preservesThinking: preservesThinking ?? false,
      },
      editable: true,
      status: statusOf(findProvider(providerId)),
    }
  },
  providersCustomUpdate: ({ providerId, ...spec }) => {
    readCustom(providerId)
    return saveCustom(providerId, spec)
  },
  providersCustomDelete: ({ providerId }) => {
    readCustom(providerId)
    customProviders.change((all) => {
      delete all[providerId]
    })
    storeValue({ name: customKeyName(providerId), secret: true })
    return { providerId, refresh: { started: [] } }
  },

  providersInventoryRefresh: ({ providerIds }) =>
    refreshModels(providerIds.length > 0 ? providerIds : listProviders().map(({ id }) => id)),
  providersReadinessCheck: ({ providerId }) => {
    const provider = findProvider(providerId)
    const ready = isAvailable(provider) && isConfigured(provider)
    return { providerId, ready, error: ready ? null : `${provider.name} is not set up yet` }
  },

  providersConfigRead: ({ providerId }) => ({
    fields: findProvider(providerId).keys.map((key) => {
      const value = storedValue(key)
      return {
        key: key.name,
        value: key.secret && value ? mask : (value ?? null),
        isSet: value !== undefined,
        isSecret: key.secret,
        required: key.required,
      }
    }),
  }),
  providersConfigStatus: ({ providerIds }) => ({
    statuses: findProviders(providerIds).map(statusOf),
  }),
  providersConfigSave: ({ providerId, fields }) => {
    const provider = findProvider(providerId)
    for (const { key, value } of fields) {
      const spec = provider.keys.find(({ name }) => name === key)
      if (!spec) throw new Error(`${provider.name} has no setting ${key}`)
      storeValue(spec, value)
    }
    return changed(provider)
  },
  providersConfigDelete: ({ providerId }) => {
    const provider = findProvider(providerId)
    for (const key of provider.keys) storeValue(key)
    return changed(provider)
  },
  providersConfigAuthenticate: async ({ providerId }, viewer) => {
    const provider = findProvider(providerId)
    const key = provider.keys.find(({ oauthFlow }) => oauthFlow)
    if (!key) throw new Error(`${provider.name} has no sign-in`)
    const missing = provider.keys.find(
      (other) => other.required && !other.oauthFlow && !storedValue(other),
    )
    if (missing) throw new Error(`${provider.name} needs ${missing.name} first`)
    if (key.deviceCodeFlow) await sendDeviceCode(providerId, viewer)
    await setTimeout(signInMs)
    storeValue(key, 'signed-in-for-development')
    return changed(provider)
  },

  providersSecretsList: () => ({
    secrets: listProviders().flatMap((provider) =>
      provider.keys
        .filter((key) => key.secret && storedValue(key) !== undefined)
        .map((key) => ({
          id: key.name,
          provider: provider.id,
          providerDisplayName: provider.name,
          name: key.name,
          storage: 'secret_store' as const,
          status: 'valid' as const,
          configured: true,
          hasSecret: true,
          canDelete: process.env[key.name] === undefined,
          canConfigure: key.oauthFlow ?? false,
          configureProvider: key.oauthFlow ? provider.id : null,
        })),
    ),
  }),
  providersSecretsDelete: ({ id }) => storeValue({ name: id, secret: true }),
  providersCanonicalModelInfo: ({ provider, model }) => {
    const found = findModel(provider, model)
    if (!found) return { modelInfo: null }
    return {
      modelInfo: {
        provider,
        model,
        contextLimit: found.contextLimit,
        maxOutputTokens: found.maxOutputTokens,
        reasoning: found.reasoning ?? false,
        inputTokenCost: found.inputCost,
        outputTokenCost: found.outputCost,
        currency: '$',
      },
    }
  },
}

async function sendDeviceCode(providerId: string, { client }: Viewer): Promise<void> {
  const { wire, params } = messages.providerDeviceCode
  const verificationUri = 'https://example.com/device'
  const code = { providerId, userCode: 'QEM-2468', verificationUri, expiresIn: 900 }
  await client.notify(wire, params.parse(code))
}
