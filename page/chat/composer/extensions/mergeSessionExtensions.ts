import type { ConfiguredExtension } from '../../../core/extensions/extensionConfig'
import type { SessionExtension } from '../../../core/extensions/sessionExtensions'
import type { ExtensionToggleItem } from './extensionToggleItem'

/**
 * All configured extensions with their state in the session, then those that only the session has.
 * Undefined when missing or duplicate keys prevent matching the two lists.
 */
export function mergeSessionExtensions(
  configured: readonly ConfiguredExtension[],
  loaded: readonly SessionExtension[],
): ExtensionToggleItem[] | undefined {
  const keys = new Set(configured.map(({ configKey }) => configKey ?? ''))
  if (keys.size < configured.length || keys.has('')) return undefined
  return [
    ...configured.map((extension) => {
      const { extensionKey } =
        loaded.find((entry) => entry.extensionKey === extension.configKey) ?? {}
      const enabled = extensionKey !== undefined
      return {
        ...extension,
        enabled,
        extensionKey,
        pendingInSession: extension.enabled && !enabled,
      }
    }),
    ...loaded
      .filter(({ extensionKey }) => !keys.has(extensionKey))
      .map((extension) => ({ ...extension, enabled: true })),
  ]
}
