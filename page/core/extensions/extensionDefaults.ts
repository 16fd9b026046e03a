/*
 * Changes the extensions that new chats start with and shows a toast for either outcome. The
 * exported functions only choose the action and its texts; `changeWithNotice` runs the action,
 * reports on it and passes a failure on to the caller.
 */
import { ToastService } from '../../ui/toasts/ToastService'
import type { ExtensionConfig } from './extensionConfig'

// Changes to the extensions that new chats start with, as the user makes them.

export type AddExtension = (
  name: string,
  config: ExtensionConfig,
  enabled: boolean,
) => Promise<void>

/**
 * `done` and `failed` are shown to the user; `log` goes to the console together with the error.
 */
interface Texts {
  done: string
  failed: string
  log: string
}

/**
 * Takes a function rather than a promise, so that the change starts inside the `try` and even a
 * synchronous throw is reported.
 */
async function changeWithNotice(title: string, change: () => Promise<void>, texts: Texts) {
  const toasts = ToastService.getInstance()
  try {
    await change()
  } catch (error) {
    console.error(texts.log, error)
    toasts.error({ title, msg: texts.failed })
    // The user has already seen a toast by now, so a caller that shows this error too reports it
    // twice.
    throw error
  }
  toasts.success({ title, msg: texts.done })
}

interface Toggle {
  toggle: 'toggleOn' | 'toggleOff'
  extensionConfig: ExtensionConfig
  setEnabled: (enabled: boolean) => Promise<void>
}

export function toggleExtensionDefault({ toggle, extensionConfig, setEnabled }: Toggle) {
  const enabled = toggle === 'toggleOn'
  return changeWithNotice(extensionConfig.name, () => setEnabled(enabled), {
    done: enabled ? 'Extension enabled in defaults' : 'Extension removed from defaults',
    failed: 'Failed to update extension default',
    log: 'Failed to update extension default in config:',
  })
}

interface Addition {
  addToConfig: AddExtension
  extensionConfig: ExtensionConfig
}

export function addExtensionAsDefault({ addToConfig, extensionConfig }: Addition) {
  const { name } = extensionConfig
  return changeWithNotice(name, () => addToConfig(name, extensionConfig, true), {
    done: 'Extension added as default',
    failed: 'Failed to add extension',
    log: 'Failed to add extension to config:',
  })
}
