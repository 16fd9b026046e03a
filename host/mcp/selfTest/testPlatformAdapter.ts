import { parse, resolve } from 'node:path'
import type { McpAdapterSelfTest, McpAdapterSelfTestResult } from '../../../bridge/records/backend'
import { scriptSwitch } from '../adapters/nodeRuntime'
import { platformAdapters } from '../adapters/repairAdapterEntrypoints'
import { selfTestAdapter } from './selfTestAdapter'

/** The Aqo server that the user is signed in to, and the token for it. */
interface AqoSignIn {
  server: string
  token: string
}

/** The self-test of a platform's adapter, with what a backend would put into its environment. */
export function testPlatformAdapter(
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
  return selfTestAdapter({
    cmd,
    args,
    envs: adapterEnvironment(pkg, cmd, signIn),
    probeTool: pkg === 'aqo-mcp' || probeTool === 'whoami' ? 'whoami' : undefined,
  })
}

function adapterEnvironment(pkg: string, cmd: string, signIn?: AqoSignIn): Record<string, string> {
  const client = parse(process.execPath).name.toLowerCase()
  return {
    QEM_MCP_HOST: '1',
    QEM_MCP_CLIENT: client === 'qemd' ? client : 'qem',
    ...(isThisProgram(cmd) ? scriptSwitch : {}),
    ...(pkg === 'aqo-mcp' && signIn
      ? { AQO_API_URL: `${signIn.server.replace(/\/+$/, '')}/api`, AQO_API_TOKEN: signIn.token }
      : {}),
  }
}

function isThisProgram(cmd: string): boolean {
  const [asked, own] = [resolve(cmd), process.execPath]
  return process.platform === 'win32' ? asked.toLowerCase() === own.toLowerCase() : asked === own
}
