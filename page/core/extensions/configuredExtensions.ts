/*
 * Reads and changes the extensions in the backend's configuration through the ACP client. Listing
 * converts entries from the wire format and adding converts them to it. An addition is identified
 * by the name in its config, whereas removal and switching need the `configKey` that a listing
 * returned.
 */
import type { ConfigExtensionEntry } from '../../../protocol/records/extensions'
import { getAcpClient } from '../acp/connection'
import {
  type ConfiguredExtension,
  type ExtensionConfig,
  fromWireExtensionConfig,
  toWireExtensionConfig,
} from './extensionConfig'

/**
 * Returns the entries unconverted, including kinds that `listConfigExtensions` drops, but without
 * the warnings.
 */
export async function listWireConfigExtensions(): Promise<ConfigExtensionEntry[]> {
  return (await (await getAcpClient()).qem.configExtensionsList_unstable({})).extensions
}

interface ConfiguredExtensions {
  extensions: ConfiguredExtension[]
  /** Problems that the backend found in its configured extensions. */
  warnings: string[]
}

export async function listConfigExtensions(): Promise<ConfiguredExtensions> {
  const { qem } = await getAcpClient()
  const { extensions, warnings } = await qem.configExtensionsList_unstable({})
  return {
    extensions: extensions.flatMap(({ extension, enabled, configKey }) => {
      // Undefined for an unknown kind of server. The empty array then makes `flatMap` drop the
      // entry, so this list can be shorter than the backend's.
      const config = fromWireExtensionConfig(extension)
      return config ? { ...config, enabled, configKey } : []
    }),
    warnings,
  }
}

/** Adds an extension, replacing the configured one of the same name. */
export async function addConfigExtension(config: ExtensionConfig, enabled: boolean): Promise<void> {
  // Throws for an unsupported type, before any request is sent.
  const extension = toWireExtensionConfig(config)
  await (await getAcpClient()).qem.configExtensionsAdd_unstable({ extension, enabled })
}

export async function removeConfigExtension(configKey: string): Promise<void> {
  await (await getAcpClient()).qem.configExtensionsRemove_unstable({ configKey })
}

export async function setConfigExtensionEnabled(
  configKey: string,
  enabled: boolean,
): Promise<void> {
  await (await getAcpClient()).qem.configExtensionsSetEnabled_unstable({ configKey, enabled })
}
