/*
 * Plays one tool call against a real MCP server process and writes the result into the transcript.
 * The call is opened first; then the server is looked up in the session record by the tool's
 * prefix, spawned, greeted and asked. Whatever comes back closes the call, errors included, so a
 * missing or failing server shows as a failed call and the turn goes on.
 */
import { AdapterProcess } from '../../../host/mcp/selfTest/adapterProcess'
import { isRecord } from '../../../host/records'
import { resolveKeyring } from '../aqo'
import { extensionKey, extensionName } from '../extensions/entries'
import { secrets } from '../state/configuration'
import type { Stage } from './stage'
import type { Actions } from './steps'
import { startTool } from './tools'
import { textContent } from './transcript'

const timeoutMs = 10_000

/** Calls a real tool on one of the session's MCP servers, which is started just for this call. */
export async function playMcpTool(tool: Actions['mcp'], stage: Stage): Promise<void> {
  const call = startTool(tool, stage)
  // For "notes__add" the key is "notes" and the name "add". Without a separator the name is an
  // empty string.
  const [key, name = ''] = tool.name.split('__')
  // A rejection becomes its text, which is no record, so the next line reports it as a failed
  // call.
  const answer = await callServer(key, name, tool.input, stage).catch(String)
  const { content, isError } = isRecord(answer) ? answer : { content: answer, isError: true }
  stage.transcript.finishCall(call.id, {
    failed: isError === true,
    content: [textContent(JSON.stringify(content))],
  })
}

async function callServer(
  key: string | undefined,
  name: string,
  input: Actions['mcp']['input'],
  { record }: Stage,
): Promise<unknown> {
  const extension = record.extensions.find((entry) => extensionKey(extensionName(entry)) === key)
  if (extension?.type !== 'mcp' || !('command' in extension.server) || !extension.server.command)
    throw new Error(`The session has no server "${key}"`)
  const { command, args = [], env = [] } = extension.server
  const stored = secrets.read()
  const secret = (name: string) => [name, resolveKeyring(String(stored[name] ?? ''))]
  // The secrets are spread last, so a stored one wins over a plain variable of the same name.
  const server = new AdapterProcess(command, args, {
    ...Object.fromEntries(env.map(({ name, value }) => [name, value])),
    ...Object.fromEntries((extension.envKeys ?? []).map(secret)),
  })
  const timer = setTimeout(() => server.kill(), timeoutMs)
  try {
    const clientInfo = { name: 'qem', version: '1' }
    const hello = { protocolVersion: '2024-11-05', capabilities: {}, clientInfo }
    // MCP demands this order: the server must answer initialize and be told so before it takes a
    // tool call.
    const dialogue = async () => {
      await server.ask('initialize', hello)
      server.tell('notifications/initialized')
      return (await server.ask('tools/call', { name, arguments: input })).result
    }
    // Without the race, a server that exits before answering could leave the call waiting. If the
    // process ends first, the detail of its end becomes the answer.
    return await Promise.race([dialogue(), server.ended.then(({ detail }) => detail)])
  } finally {
    clearTimeout(timer)
    server.kill()
  }
}
