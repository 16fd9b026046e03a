/*
 * Keeps the model of new chats in a small store, next to the operations that change it or the
 * model of one session. For a session, the backend's reports go into the chat store; the default
 * is saved first and shown afterwards. Both ways end in a notice and a boolean instead of an
 * exception. Reads and choices draw their numbers from one counter, which keeps a late answer from
 * replacing a newer value.
 */
import type { IntlShape } from 'react-intl'
import { chatStore, chatStoreReader } from '../../core/chat/store'
import { getErrorMessage } from '../../core/errors'
import type { ModelSelection } from '../../core/providers/modelSelection'
import { readDefaultModel, saveDefaultModel } from '../../core/providers/models'
import {
  getPredefinedModelAlias,
  getPredefinedModelSubtext,
} from '../../core/providers/predefinedModels'
import { setSessionModelConfig } from '../../core/providers/sessionModel'
import { createStore } from '../../core/store'
import { showErrorToast, showSuccessToast } from '../../ui/toasts/showToast'
import { modelAndProviderContextMessages as messages } from './messages'
import {
  getCurrentModelAndProvider,
  getCurrentModelAndProviderForDisplay,
  getFallbackModelAndProvider,
} from './modelOfNewChats'

interface CurrentModel {
  /** Ids; null until they are loaded. */
  currentModel: string | null
  currentProvider: string | null
}

/** Updates the session's record, so that its composer shows the new model. */
function setSessionModelMetadata(
  sessionId: string,
  { providerId, modelId }: { providerId?: string; modelId?: string },
) {
  // Without a record there is nothing to extend. A report may hold just one of the ids, and the
  // other part of the record then stays as it was. `toolshim: false` only serves a record whose
  // model config doesn't set it.
  const session = chatStoreReader.getSnapshot(sessionId)?.session
  if (!session || (!providerId && !modelId)) return
  const { provider_name, model_config } = session
  chatStore.setSessionMetadata(sessionId, {
    ...session,
    provider_name: providerId ?? provider_name,
    model_config: modelId
      ? { toolshim: false, ...model_config, model_name: modelId }
      : model_config,
  })
}

/** Holds the model of new chats, and changes that model or the one of a single chat. */
export function createModelSwitcher({ formatMessage }: Pick<IntlShape, 'formatMessage'>) {
  const store = createStore<CurrentModel>({ currentModel: null, currentProvider: null })
  // `newest` is the last number handed out, and `shown` is the number of the value now in the
  // store. They differ while a read is running or after one has failed.
  let newest = 0
  let shown = 0

  // A call without a number draws a new one, so a choice outranks the reads that began before it.
  // The comparison uses `shown` rather than `newest`: with reads 1 and 2 running, answer 1 is
  // still shown, and answer 2 replaces it later. If 2 arrives first, 1 is dropped.
  function setCurrent(provider?: string, model?: string, change = ++newest) {
    // A choice that was made meanwhile, or a later answer, is newer than this one.
    if (change < shown) return
    shown = change
    store.set({ currentProvider: provider ?? null, currentModel: model ?? null })
  }

  async function refreshCurrentModelAndProvider(): Promise<void> {
    // Drawn before the wait, so that the number tells when the read began and not when its answer
    // came.
    const reading = ++newest
    try {
      const { model, provider } = await getCurrentModelAndProvider()
      setCurrent(provider, model, reading)
    } catch (error) {
      // The store keeps its last value, and the caller's promise still resolves.
      console.error('Failed to refresh current model and provider:', error)
    }
  }

  async function changeSessionModel(sessionId: string, selection: ModelSelection) {
    const { provider, name, request_params } = selection
    // Reports are applied as they arrive. If a later step fails, the chat already shows what the
    // backend has accepted.
    await setSessionModelConfig(
      sessionId,
      { providerId: provider, modelId: name, thinkingEffort: request_params?.thinking_effort },
      (reported) => setSessionModelMetadata(sessionId, reported),
    )
  }

  async function changeDefaultModel({ provider, name }: ModelSelection) {
    // If this rejects, the next line is skipped and the old model stays on display.
    await saveDefaultModel(provider, name)
    setCurrent(provider, name)
  }

  /** Changes the model of a session or, without one, of new chats. Shows a notice either way. */
  async function changeModel(
    sessionId: string | null,
    selection: ModelSelection,
  ): Promise<boolean> {
    const { name, provider, alias, subtext } = selection
    try {
      // The `await` has to be inside the `try`, or a rejection would get past the error notice.
      await (sessionId ? changeSessionModel(sessionId, selection) : changeDefaultModel(selection))
      showSuccessToast({
        title: formatMessage(messages.modelChangedTitle),
        msg: formatMessage(messages.switchModelSuccess, {
          model: alias || name,
          provider: subtext || provider,
        }),
      })
      return true
    } catch (error) {
      const step = sessionId ? 'agent' : 'config'
      console.error(`Failed to change model at ${step} step -- ${name} ${provider}`, error)
      const text = getErrorMessage(error)
      const title = formatMessage(messages.modelChangeFailed, { provider, model: name })
      showErrorToast({ title, msg: text, traceback: text })
      return false
    }
  }

  async function getCurrentModelDisplayName(): Promise<string> {
    try {
      return getPredefinedModelAlias((await readDefaultModel()).modelId ?? '')
    } catch {
      return formatMessage(messages.selectModel)
    }
  }

  async function getCurrentProviderDisplayName(): Promise<string> {
    try {
      const subtext = getPredefinedModelSubtext((await readDefaultModel()).modelId ?? '')
      // An empty subtext leads to a second read, which gives the provider's display name or its
      // id. With no complete default stored, that read can also save the window's default.
      return subtext || ((await getCurrentModelAndProviderForDisplay()).provider ?? '')
    } catch {
      return ''
    }
  }

  // The operations are created once per switcher. The provider's effect and memo rely on their
  // identity staying the same.
  return {
    get: store.get,
    subscribe: store.subscribe,
    operations: {
      changeModel,
      getCurrentModelAndProvider,
      getFallbackModelAndProvider,
      getCurrentModelAndProviderForDisplay,
      getCurrentModelDisplayName,
      getCurrentProviderDisplayName,
      refreshCurrentModelAndProvider,
    },
  }
}

export type ModelSwitcher = ReturnType<typeof createModelSwitcher>
