/*
 * Tests the tools `aqo-mcp` and `hox-mcp`, repairs them where it can and returns one result for
 * each. Missing tools are first reconciled, then each is looked up, switched on if allowed, tested
 * and, on failure, installed again. Errors during a repair are swallowed, because the lookup and
 * test that follow decide the result.
 */
import type { AqoUser } from '../../../bridge/records/aqo'
import type { ConfigStore } from '../../core/config/configStore'
import { getErrorMessage } from '../../core/errors'
import {
  type AdapterExtension,
  type AdapterPackage,
  adapterPackages,
  findAdapterExtension,
} from '../adapters/adapterPackages'
import { isAccountConnected, waitForAccountSetup } from '../adapters/connectAccount'
import {
  type ExtensionOperations,
  installAdapter,
  reconcileAqoAdapters,
  saveAdapterAccess,
  withAdapterLock,
} from '../adapters/updateAdapters'
import type { SelfCheckItem } from './report'

export type Operations = ExtensionOperations &
  Pick<ConfigStore['operations'], 'setExtensionEnabled'>

interface Account {
  server: string
  user?: AqoUser
}

/**
 * Test-starts the agent's platform tools and reinstalls those that fail. Tools that the user has
 * switched off or removed come back only when the user asked for the check.
 */
export async function checkAdapters(
  account: Account,
  config: Operations,
  isManual: boolean,
): Promise<SelfCheckItem[]> {
  const { server } = account
  const find = async (pkg: AdapterPackage) =>
    findAdapterExtension(await config.getExtensions(true), pkg)
  async function renew(id: AdapterPackage, isDead: boolean) {
    // A tool that still lists some tools gets its access saved again before the installation; a
    // dead one, which lists none, goes straight to it.
    if (!isDead) await saveAdapterAccess(server)
    await installAdapter(id, server, config, isDead)
  }

  async function checkAdapter(id: AdapterPackage, wasMissing: boolean): Promise<SelfCheckItem> {
    let adapter = await find(id)
    if (!adapter) {
      // A missing `hox-mcp` is just skipped, while a missing `aqo-mcp` is an error unless the user
      // has removed it.
      const isOptional = id === 'hox-mcp' || areRemoved
      return { id, status: isOptional ? 'skipped' : 'error', code: 'not_installed' }
    }
    // A tool that was missing at the start and is there now counts as `fixed`, even if its first
    // test passes.
    let isRepaired = wasMissing
    const { enabled, configKey } = adapter
    if (!enabled && !isManual) return { id, status: 'skipped', code: 'switched_off' }
    if (!enabled && configKey) {
      await withAdapterLock(() => config.setExtensionEnabled(configKey, true))
      isRepaired = true
    }
    let test = await testAdapter(id, adapter)
    if (!test.ok) {
      const isDead = test.tools.length === 0
      await renew(id, isDead).catch(() => {})
      adapter = await find(id)
      // If the tool is gone after the repair, the earlier failed test stands and is reported.
      if (adapter) test = await testAdapter(id, adapter)
      isRepaired = true
    }
    if (!test.ok)
      return { id, status: 'error', code: test.errorCode ?? 'unknown', detail: test.detail }
    const detail = adapterPackages[id].extensionName
    return { id, status: isRepaired ? 'fixed' : 'ok', tools: test.tools.length, detail }
  }

  await waitForAccountSetup()
  /** Each account gets its tools only once, so the user has removed those missing later. */
  const areRemoved = !isManual && isAccountConnected(account)
  // Noted before the reconcile, since afterwards a restored tool would look as if it had been
  // there all along.
  const [aqoIsMissing, hoxIsMissing] = [!(await find('aqo-mcp')), !(await find('hox-mcp'))]
  if ((aqoIsMissing || hoxIsMissing) && !areRemoved)
    await reconcileAqoAdapters(server, config).catch(() => {})
  // The awaits run in order, so repairs of the two tools do not overlap.
  return [await checkAdapter('aqo-mcp', aqoIsMissing), await checkAdapter('hox-mcp', hoxIsMissing)]
}

/**
 * A rejected call becomes a failed test with no tools, which `checkAdapter` treats as dead.
 */
const testAdapter = (pkg: AdapterPackage, { cmd, args = [] }: AdapterExtension) =>
  hostBridge.mcpAdapterSelfTest({ pkg, cmd, args }).catch((error) => ({
    ok: false,
    tools: [],
    errorCode: undefined,
    detail: getErrorMessage(error),
  }))
