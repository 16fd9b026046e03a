import { setTimeout as delay } from 'node:timers/promises'
import { z } from 'zod'
import type { McpAdapterSelfTestResult } from '../../../bridge/records/backend'
import { buildToolEnv } from '../../backend/childEnvironment'
import { readTerminal } from '../../backend/terminal'
import { errorText } from '../../errors'
import { AdapterProcess } from './adapterProcess'

interface SelfTest {
  cmd: string
  args: string[]
  envs?: Record<string, string>
  /** Tool to call, as a test that the adapter reaches its platform. */
  probeTool?: string
  timeoutMs?: number
}

type Outcome = Pick<McpAdapterSelfTestResult, 'ok' | 'errorCode' | 'detail' | 'probe'>

const clientHello = {
  protocolVersion: '2024-11-05',
  capabilities: {},
  clientInfo: { name: 'qem-selfcheck', version: '1' },
}

const maxTextLength = 600

/** Starts an adapter as a backend would, and checks that it offers tools. */
export async function selfTestAdapter({
  cmd,
  args,
  envs = {},
  probeTool,
  timeoutMs = 20_000,
}: SelfTest): Promise<McpAdapterSelfTestResult> {
  const env = { ...buildToolEnv({ terminal: await readTerminal() }), ...envs }
  const start = performance.now()
  const tools: string[] = []
  const report = (outcome: Outcome): McpAdapterSelfTestResult => ({
    ...outcome,
    tools,
    ms: Math.round(performance.now() - start),
  })
  let adapter: AdapterProcess
  try {
    adapter = new AdapterProcess(cmd, args, env)
  } catch (error) {
    return report(failure('spawn_failed', errorText(error)))
  }
  const outcome = await Promise.race([
    examine(adapter, tools, probeTool),
    adapter.ended.then(({ errorCode, detail }) => failure(errorCode, detail)),
    delay(timeoutMs, undefined, { ref: false }).then(() =>
      failure('timeout', adapter.lastErrorOutput() || `no response within ${timeoutMs}ms`),
    ),
  ])
  adapter.kill()
  return report(outcome)
}

/** Fills `tools` as soon as the names are known, so that a timeout can still report them. */
async function examine(
  adapter: AdapterProcess,
  tools: string[],
  probeTool?: string,
): Promise<Outcome> {
  const hello = await adapter.ask('initialize', clientHello)
  if (hello.error) return failure('init_error', textOfError(hello.error))
  adapter.tell('notifications/initialized')

  const list = await adapter.ask('tools/list', {})
  if (list.error) return failure('init_error', textOfError(list.error))
  tools.push(...toolList.parse(list.result).tools.flatMap((tool) => tool?.name ?? []))
  if (tools.length === 0) {
    return failure('no_tools', adapter.lastErrorOutput() || 'adapter returned an empty tool list')
  }
  if (!probeTool) return { ok: true }
  if (!tools.includes(probeTool)) {
    return failure('probe_error', `${probeTool} is not exposed by this adapter`)
  }

  const call = await adapter.ask('tools/call', { name: probeTool, arguments: {} })
  if (call.error) return failure('probe_error', textOfError(call.error))
  const { content, isError } = toolResult.parse(call.result)
  const text = content.map((item) => item?.text ?? '').join('\n')
  const probe = { ok: !isError, text: text.slice(0, maxTextLength) }
  return isError ? { ok: false, errorCode: 'probe_error', probe } : { ok: true, probe }
}

const failure = (errorCode: Outcome['errorCode'], detail: string): Outcome => ({
  ok: false,
  errorCode,
  detail,
})

const textOfError = (error: unknown): string => JSON.stringify(error).slice(0, maxTextLength)

const toolList = z
  .object({ tools: z.array(z.object({ name: z.string() }).nullable().catch(null)) })
  .catch({ tools: [] })

const toolResult = z
  .object({
    content: z.array(z.object({ text: z.string() }).nullable().catch(null)).catch([]),
    isError: z.boolean().catch(false),
  })
  .catch({ content: [], isError: false })
