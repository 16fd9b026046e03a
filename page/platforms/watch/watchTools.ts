import { listConfigExtensions } from '../../core/extensions/configuredExtensions'
import type { ExtensionConfig } from '../../core/extensions/extensionConfig'
import {
  addExtensionToSession,
  listSessionExtensions,
  removeExtensionFromSession,
} from '../../core/extensions/sessionExtensions'
import { type AdapterExtension, findAdapterExtension } from '../adapters/adapterPackages'

/** The installed platform tools; undefined when they are missing or switched off. */
export async function findWatchTools(): Promise<AdapterExtension | undefined> {
  const { extensions } = await listConfigExtensions()
  const tools = findAdapterExtension(extensions, 'aqo-mcp')
  return tools?.enabled ? tools : undefined
}

const startsSame = (extension: ExtensionConfig, tools: AdapterExtension) =>
  extension.type === 'stdio' &&
  extension.cmd === tools.cmd &&
  JSON.stringify(extension.args) === JSON.stringify(tools.args)

/**
 * Replaces the extensions of an older session by the installed platform tools: its versions may be
 * gone, and with other tools, such as a shell, strangers could do harm. Parts of the agent itself
 * stay when the backend refuses to remove them.
 */
export async function equipWatchSession(sessionId: string): Promise<boolean> {
  const tools = await findWatchTools()
  if (!tools) return false
  const extensions = await listSessionExtensions(sessionId)
  const others = extensions.filter((extension) => !startsSame(extension, tools))
  for (const { extensionKey, type } of others) {
    const removal = removeExtensionFromSession(sessionId, extensionKey)
    await (type === 'platform' ? removal.catch(() => {}) : removal)
  }
  if (!extensions.some((extension) => startsSame(extension, tools)))
    await addExtensionToSession(sessionId, tools)
  return true
}
