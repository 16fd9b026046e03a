import type { WireExtensionConfig } from '../../../protocol/records/extensions'
import { listWireConfigExtensions } from '../extensions/configuredExtensions'
import {
  type ConfiguredExtension,
  type ExtensionConfig,
  wireExtensionName,
} from '../extensions/extensionConfig'
import { isWindowOnSite } from './platformMode'

export interface ExtensionChoice {
  extensionConfigs?: readonly ExtensionConfig[]
  /** Used without `extensionConfigs`: the session gets the enabled ones. */
  allExtensions?: readonly ConfiguredExtension[]
}

/** Extensions for a new session. Undefined lets the backend choose, as always on a Hox site. */
export async function toSessionExtensions({
  extensionConfigs,
  allExtensions = [],
}: ExtensionChoice): Promise<WireExtensionConfig[] | undefined> {
  const enabled = allExtensions.filter((extension) => extension.enabled)
  const chosen = extensionConfigs ?? (enabled.length > 0 ? enabled : undefined)
  if (!chosen || isWindowOnSite()) return undefined
  if (chosen.length === 0) return []
  const names = new Set<unknown>(chosen.map(({ name }) => name))
  const configured = await listWireConfigExtensions()
  return configured
    .map(({ extension }) => extension)
    .filter((extension) => names.has(wireExtensionName(extension)))
}
