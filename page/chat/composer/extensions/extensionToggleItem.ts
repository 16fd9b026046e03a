import type { ExtensionConfig } from '../../../core/extensions/extensionConfig'

/** An extension and the state of its switch. */
export type ExtensionToggleItem = ExtensionConfig & {
  enabled: boolean
  /** The session's key for the extension; undefined when the session hasn't loaded it. */
  extensionKey?: string
  /** Enabled in the settings, but not loaded in this chat, which began earlier. */
  pendingInSession?: boolean
}
