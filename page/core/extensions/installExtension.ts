import { ToastService } from '../../ui/toasts/ToastService'
import { getErrorMessage } from '../errors'
import type { AddExtension } from './changeDefaultExtensions'
import type { ExtensionConfig } from './extensionConfig'
import { InstallLinkError } from './installLinkError'
import { parseInstallLink } from './readInstallLink'

/** Route state with which an install link opens the extensions page. */
export interface ExtensionsViewState {
  deepLinkConfig: ExtensionConfig
  /** True when the user must complete the extension in its form; nothing is installed yet. */
  showEnvVars: boolean
}

type SetView = (view: 'extensions', state: ExtensionsViewState) => void

/**
 * Installs the extension that a link describes, once the user has agreed. Failures show as notices.
 */
export async function installExtensionFromDeeplink(
  link: string,
  addExtension: AddExtension,
  setView: SetView,
): Promise<void> {
  const toasts = ToastService.getInstance()
  try {
    const config = parseInstallLink(link)
    const { name } = config
    const hasHeaders = config.type === 'streamable_http' && config.headers !== undefined
    if (hasHeaders || ('envs' in config && config.envs !== undefined)) {
      setView('extensions', { deepLinkConfig: config, showEnvVars: true })
      return
    }
    await addExtension(name, config, true)
    toasts.success({
      title: 'Extension Installed',
      msg: `${name} extension has been installed successfully. Start a new chat session to use it.`,
    })
    setView('extensions', { deepLinkConfig: config, showEnvVars: false })
  } catch (error) {
    const title = error instanceof InstallLinkError ? error.title : 'Failed to add extension'
    toasts.handleError(title, getErrorMessage(error))
    throw error
  }
}
