import { parse, resolve } from 'node:path'
import { app } from 'electron'
import type { McpAdapterSelfTest, McpAdapterSelfTestResult } from '../../../bridge/records/backend'
import { withoutTrailingSlashes } from '../../webAddress'
import { adapterEntry, installedVersions } from '../adapters/installedAdapters'
import { resolveAdapterNodeRuntime, scriptSwitch } from '../adapters/nodeRuntime'
import { platformAdapters } from '../adapters/repairAdapterEntrypoints'
import { selfTestAdapter } from './selfTestAdapter'

/** Server and token of the signed-in Aqo user. */
interface AqoSignIn {
  server: string
  token: string
}

/**
 * Tests a platform's adapter with the environment that a backend would give it. Only installed
 * adapters are started; for others the test fails, and the page then installs them.
 */
export async function probePlatformAdapter(
  { pkg, cmd, args, probeTool }: McpAdapterSelfTest,
  signIn?: AqoSignIn,
): Promise<McpAdapterSelfTestResult> {
  const refuse = (reason: string) => {
    throw new Error(`mcp-adapter-selftest: ${reason}`)
  }
  if (!platformAdapters.includes(pkg)) refuse('invalid package')
  if (typeof cmd !== 'string' || !Array.isArray(args) || args.length > 8) refuse('invalid command')
  if (!args.every((arg) => typeof arg === 'string')) refuse('invalid args')
  if (!args.some((arg) => arg.includes(pkg))) refuse('args do not reference the adapter')
  if (!(await isInstalled(pkg, cmd, args))) {
    const detail = `This is no installed adapter: ${[cmd, ...args].join(' ')}`
    return { ok: false, tools: [], errorCode: 'spawn_failed', detail, ms: 0 }
  }
  return selfTestAdapter({
    cmd,
    args,
    envs: await adapterEnvironment(pkg, cmd, signIn),
    probeTool: pkg === 'aqo-mcp' || probeTool === 'whoami' ? 'whoami' : undefined,
  })
}

async function adapterEnvironment(
  pkg: string,
  cmd: string,
  signIn?: AqoSignIn,
): Promise<Record<string, string>> {
  const client = parse(process.execPath).name.toLowerCase()
  const runtime = await resolveAdapterNodeRuntime()
  return {
    QEM_MCP_HOST: '1',
    QEM_MCP_CLIENT: client === 'qemd' ? client : 'qem',
    ...(isThisProgram(cmd) ? scriptSwitch : runtime?.envs),
    ...(pkg === 'aqo-mcp' && signIn
      ? { AQO_API_URL: `${withoutTrailingSlashes(signIn.server)}/api`, AQO_API_TOKEN: signIn.token }
      : {}),
  }
}

async function isInstalled(pkg: string, cmd: string, args: string[]): Promise<boolean> {
  const userDataDir = app.getPath('userData')
  const versions = await installedVersions(userDataDir, pkg)
  const [script = '', ...others] = args
  const isEntry = versions.some((version) =>
    isSamePath(script, adapterEntry(userDataDir, { pkg, version })),
  )
  if (!isEntry || others.length > 0) return false
  const runtime = await resolveAdapterNodeRuntime()
  return isThisProgram(cmd) || (runtime !== null && isSamePath(cmd, runtime.cmd))
}

const isThisProgram = (cmd: string): boolean => isSamePath(cmd, process.execPath)

function isSamePath(one: string, other: string): boolean {
  const [first, second] = [resolve(one), resolve(other)]
  return process.platform === 'win32'
    ? first.toLowerCase() === second.toLowerCase()
    : first === second
}
