import type { ConfigStore } from '../../core/config/configStore'
import { getErrorMessage } from '../../core/errors'
import {
  type AdapterExtension,
  type AdapterPackage,
  adapterPackages,
  findAdapterExtension,
} from '../adapters/adapterPackages'
import { accountIsSettled } from '../adapters/connectAccount'
import {
  changeInTurn,
  type ExtensionOperations,
  installAdapter,
  reconcileAqoAdapters,
} from '../adapters/updateAdapters'
import type { SelfCheckItem } from './report'

export type Operations = ExtensionOperations &
  Pick<ConfigStore['operations'], 'setExtensionEnabled'>

/** Starts the agent's platform tools, once they are installed, and sets up anew what doesn't start. */
export async function checkAdapters(server: string, config: Operations): Promise<SelfCheckItem[]> {
  const find = async (pkg: AdapterPackage) =>
    findAdapterExtension(await config.getExtensions(true), pkg)
  const provision = () => reconcileAqoAdapters(server, config).catch(() => undefined)

  async function checkAdapter(id: AdapterPackage, wasMissing: boolean): Promise<SelfCheckItem> {
    let adapter = await find(id)
    if (!adapter) {
      const isOptional = id === 'hox-mcp'
      return { id, status: isOptional ? 'skipped' : 'error', code: 'not_installed' }
    }
    let isRepaired = wasMissing
    const { enabled, configKey } = adapter
    if (!enabled && configKey) {
      await changeInTurn(() => config.setExtensionEnabled(configKey, true))
      isRepaired = true
    }
    let test = await testAdapter(id, adapter)
    if (!test.ok) {
      const isDead = test.tools.length === 0
      await (isDead ? installAdapter(id, server, config, true).catch(() => {}) : provision())
      adapter = await find(id)
      if (adapter) test = await testAdapter(id, adapter)
      isRepaired = true
    }
    if (!test.ok)
      return { id, status: 'error', code: test.errorCode ?? 'unknown', detail: test.detail }
    const detail = adapterPackages[id].extensionName
    return { id, status: isRepaired ? 'fixed' : 'ok', tools: test.tools.length, detail }
  }

  await accountIsSettled()
  const [aqoIsMissing, hoxIsMissing] = [!(await find('aqo-mcp')), !(await find('hox-mcp'))]
  if (aqoIsMissing || hoxIsMissing) await provision()
  return [await checkAdapter('aqo-mcp', aqoIsMissing), await checkAdapter('hox-mcp', hoxIsMissing)]
}

const testAdapter = (pkg: AdapterPackage, { cmd, args = [] }: AdapterExtension) =>
  hostBridge.mcpAdapterSelfTest({ pkg, cmd, args }).catch((error) => ({
    ok: false,
    tools: [],
    errorCode: undefined,
    detail: getErrorMessage(error),
  }))
