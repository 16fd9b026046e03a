import { hasBackend } from '../acp/hasBackend'
import { syncBuiltinExtensions } from '../extensions/builtinExtensions'
import {
  addConfigExtension,
  listConfigExtensions,
  removeConfigExtension,
  setConfigExtensionEnabled,
} from '../extensions/configuredExtensions'
import {
  type ConfiguredExtension,
  type ExtensionConfig,
  normalizeExtensionKey,
} from '../extensions/extensionConfig'
import type { ProviderRecord } from '../providers/providerRecord'
import { listProviders } from '../providers/providers'
import { createStore } from '../store'
import {
  type ConfigMap,
  readAllConfig,
  readConfig,
  removeConfig,
  upsertConfig,
} from './configValues'
import { createFirstLoad, createReload } from './reload'

/** Cached copies of the backend's configuration, providers and extensions. */
export interface ConfigState {
  config: ConfigMap
  providersList: readonly ProviderRecord[]
  extensionsList: readonly ConfiguredExtension[]
  extensionWarnings: readonly string[]
}

export type ConfigStore = ReturnType<typeof createConfigStore>

export function createConfigStore() {
  const store = createStore<ConfigState>({
    config: {},
    providersList: [],
    extensionsList: [],
    extensionWarnings: [],
  })

  const reloadConfig = createReload(readAllConfig, (config) => store.set({ config }))
  const reloadProviders = createReload(listProviders, (providersList) =>
    store.set({ providersList }),
  )
  const reloadExtensions = createReload(listConfigExtensions, ({ extensions, warnings }) =>
    store.set({ extensionsList: extensions, extensionWarnings: warnings }),
  )

  async function reloadAfterExtensionChange() {
    await reloadConfig()
    await reloadExtensions()
  }

  async function loadExtensions() {
    const { extensions, warnings } = await listConfigExtensions()
    await syncBuiltinExtensions(extensions, (_name, config, enabled) =>
      addConfigExtension(config, enabled),
    )
    await reloadExtensions()
    // The reload has replaced the warnings. Keep those from before, as a built-in extension may
    // have overwritten the broken entry.
    store.set({ extensionWarnings: warnings })
  }

  const firstConfig = createFirstLoad(reloadConfig)
  const firstProviders = createFirstLoad(reloadProviders)
  const firstExtensions = createFirstLoad(loadExtensions)

  /** Loads the configuration first, then the others. Without a backend nothing is loaded. */
  async function loadWith(...others: (() => Promise<unknown>)[]) {
    try {
      if (!(await hasBackend())) return
      await firstConfig()
    } catch (error) {
      console.error('Failed to load the configuration:', error)
      return
    }
    await Promise.all(others.map((loadOther) => loadOther()))
  }

  const tryProviders = () =>
    firstProviders().catch((error) => console.error('Failed to load providers:', error))
  const tryExtensions = () =>
    firstExtensions().catch((error) => console.error('Failed to load extensions:', error))
  const load = () => loadWith(tryProviders, tryExtensions)

  const operations = {
    async upsert(key: string, value: unknown, isSecret = false) {
      await upsertConfig(key, value, isSecret)
      await reloadConfig()
    },

    /** For screens that must show values changed by other windows. */
    refreshConfig: reloadConfig,

    /** Returns null on failure, unless `throwOnError` is set. */
    async read(key: string, isSecret = false, { throwOnError = false } = {}): Promise<unknown> {
      try {
        return await readConfig(key, isSecret)
      } catch (error) {
        if (throwOnError) throw error
        return null
      }
    },

    async remove(key: string, isSecret: boolean) {
      await removeConfig(key, isSecret)
      await reloadConfig()
    },

    async addExtension(_name: string, config: ExtensionConfig, enabled: boolean) {
      await addConfigExtension(config, enabled)
      await reloadAfterExtensionChange()
    },

    /** Adds the new entry before the old one goes, so that a failure never loses both. */
    async replaceExtension(old: ConfiguredExtension, config: ExtensionConfig, enabled: boolean) {
      const oldKey = old.configKey ?? normalizeExtensionKey(old.name)
      const newKey = normalizeExtensionKey(config.name)
      // Entries written by hand can have other keys, so the new one may have replaced the old one
      // already. Only if it has another key must the old one be removed.
      const isElsewhere = ({ configKey, name }: ConfiguredExtension) =>
        (configKey ?? newKey) !== oldKey && normalizeExtensionKey(name) === newKey
      await addConfigExtension(config, enabled)
      try {
        const { extensions } = await listConfigExtensions()
        if (extensions.some(isElsewhere)) await removeConfigExtension(oldKey)
      } finally {
        await reloadAfterExtensionChange()
      }
    },

    /** Several entries can share a name, so callers that know the key should pass it. */
    async removeExtension(name: string, configKey?: string | null) {
      const listed = store.get().extensionsList.find((extension) => extension.name === name)
      await removeConfigExtension(configKey ?? listed?.configKey ?? normalizeExtensionKey(name))
      await reloadAfterExtensionChange()
    },

    async setExtensionEnabled(configKey: string, enabled: boolean) {
      await setConfigExtensionEnabled(configKey, enabled)
      await reloadAfterExtensionChange()
    },

    /** Returns the cached list, unless it is empty or a refresh is forced. */
    async getProviders(forceRefresh = false): Promise<readonly ProviderRecord[]> {
      if (!forceRefresh && store.get().providersList.length > 0) return store.get().providersList
      try {
        return await reloadProviders()
      } catch (error) {
        console.error('Failed to fetch providers:', error)
        return store.get().providersList
      }
    },

    /**
     * Returns the cached list, unless it is empty or a refresh is forced. Waits for the first load,
     * which adds the built-in extensions.
     */
    async getExtensions(forceRefresh = false): Promise<readonly ConfiguredExtension[]> {
      await loadWith(tryExtensions)
      if (!forceRefresh && store.get().extensionsList.length > 0) return store.get().extensionsList
      return (await reloadExtensions()).extensions
    },
  }

  return {
    operations,
    get: store.get,
    subscribe: store.subscribe,
    /** Loads everything once. Calling again retries only what has failed. */
    load,
  }
}
