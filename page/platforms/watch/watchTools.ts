import { listConfigExtensions } from '../../core/extensions/configuredExtensions'
import type { ExtensionConfig } from '../../core/extensions/extensionConfig'
import {
  addExtensionToSession,
  listSessionExtensions,
  removeExtensionFromSession,
} from '../../core/extensions/sessionExtensions'
import { type AdapterExtension, findAdapterExtension } from '../adapters/adapterPackages'

/** The platform's tools as they are installed now. */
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
 * Leaves an older session with the installed tools alone: their last version may be gone, and with
 * any others strangers could do harm, be it a shell or the means to get one. A part of the agent
 * itself stays where the backend can't do without it.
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
