import type { ExtensionConfig } from '../../../core/extensions/extensionConfig'

/** An extension with its switch. */
export type ExtensionToggleItem = ExtensionConfig & {
  enabled: boolean
  /** By which a session knows an extension that it has loaded. */
  extensionKey?: string
  /** It belongs to new chats by now, but this one is older. */
  pendingInSession?: boolean
}

/** What the search finds, with the enabled ones first. */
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
