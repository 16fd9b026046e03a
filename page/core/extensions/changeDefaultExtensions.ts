/*
 * Runs a change to the configured extensions and tells the user how it went. The backend calls
 * arrive as parameters, so nothing here knows how the configuration is stored. Success is reported
 * only after the awaited change, and a failure always reaches the caller as a rejection. A failed
 * switch also gets an error toast, while a failed addition or removal leaves the message to the
 * caller.
 */
import { replacePrevious } from '../../ui/toasts/showToast'
import { ToastService } from '../../ui/toasts/ToastService'
import type { ExtensionConfig } from './extensionConfig'

// Changes that the user makes to the extensions of new chats.

export type AddExtension = (
  name: string,
  config: ExtensionConfig,
  enabled: boolean,
) => Promise<void>

interface Toggle {
  toggle: 'toggleOn' | 'toggleOff'
  extensionConfig: ExtensionConfig
  setEnabled: (enabled: boolean) => Promise<void>
}

/** Several toasts would cover the switches of other extensions. */
const showChange = replacePrevious((change: { title: string; msg: string }) =>
  ToastService.getInstance().success(change),
)

export async function toggleExtensionDefault({ toggle, extensionConfig, setEnabled }: Toggle) {
  const title = extensionConfig.name
  const enabled = toggle === 'toggleOn'
  try {
    await setEnabled(enabled)
  } catch (error) {
    console.error('Failed to update extension default in config:', error)
    ToastService.getInstance().error({ title, msg: 'Failed to update extension default' })
    // Rethrown so that the caller can react, for example by resetting its switch. It also keeps
    // the success toast below from appearing.
    throw error
  }
  showChange({
    title,
    msg: enabled ? 'Extension enabled in defaults' : 'Extension removed from defaults',
  })
}

interface Addition {
  addToConfig: AddExtension
  extensionConfig: ExtensionConfig
}

/** Throws on failure, so that the caller can show the error beside the form. */
export async function addExtensionAsDefault({ addToConfig, extensionConfig }: Addition) {
  const { name: title } = extensionConfig
  await addToConfig(title, extensionConfig, true)
  ToastService.getInstance().success({ title, msg: 'Extension added as default' })
}

interface Removal {
  name: string
  removeFromConfig: (name: string) => Promise<void>
}

/**
 * Shows no toast for either outcome; a failure is logged and handed on.
 */
export async function removeExtensionFromConfig({ name, removeFromConfig }: Removal) {
  try {
    await removeFromConfig(name)
  } catch (error) {
    console.error('Failed to remove extension from config:', error)
    throw error
  }
}
