import type { ExtensionConfig } from '../../../core/extensions/extensionConfig'

/** An extension and the state of its switch. */
export type ExtensionToggleItem = ExtensionConfig & {
  enabled: boolean
  /** The session's key for the extension; undefined when the session hasn't loaded it. */
  extensionKey?: string
  /** Enabled in the settings, but not loaded in this chat, which began earlier. */
  pendingInSession?: boolean
}

/** Extensions that match the search, enabled ones first, then by name. */
export function arrangeExtensions(
  extensions: readonly ExtensionToggleItem[],
  search: string,
): ExtensionToggleItem[] {
  const wanted = search.toLowerCase()
  return extensions
    .filter(({ name, description }) =>
      [name, description].some((text) => text?.toLowerCase().includes(wanted)),
    )
    .sort((a, b) => Number(b.enabled) - Number(a.enabled) || a.name.localeCompare(b.name))
}
