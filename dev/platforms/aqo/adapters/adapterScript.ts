interface Adapter {
  name: string
  version: string
}

interface Request {
  id?: number
  method: string
  params: { name: string; arguments?: Record<string, unknown>; protocolVersion?: string }
}

/**
 * An adapter's program: an MCP server that reads and writes one JSON message per line. Its source
 * becomes a standalone script, so it must not use anything from outside.
 */
function serveTools({ name, version }: Adapter): void {
  type Arguments = Record<string, unknown>
  type Tools = Record<string, (args: Arguments, tool: string) => unknown>

  async function askPlatform(args: Arguments, tool: string): Promise<unknown> {
    const { AQO_API_URL, AQO_API_TOKEN = '' } = process.env
    if (!AQO_API_URL) throw new Error('AQO_API_URL is not set')
    const answer = await fetch(AQO_API_URL, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', 'X-API-Token': AQO_API_TOKEN },
      body: JSON.stringify({ tool, args }),
    })
    const { ok, data, error } = (await answer.json()) as Record<string, unknown>
    if (!ok) throw new Error(String(error))
    return data
  }

  let site: unknown
  const toolsOf: Record<string, Tools> = {
    'aqo-mcp': {
      whoami: askPlatform,
      skill_list: askPlatform,
      skill_run: askPlatform,
      im_qem_answer: askPlatform,
    },
    'hox-mcp': {
      ctx_connect: ({ address }) => {
        site = address
        return { connected: site }
      },
      whoami: () => ({ connected: site ?? 'Use ctx_connect first' }),
    },
  }
  const tools = toolsOf[name] ?? {}

  async function answer({ method, params }: Request): Promise<unknown> {
    if (method === 'initialize') {
      const { protocolVersion } = params
      return { protocolVersion, capabilities: { tools: {} }, serverInfo: { name, version } }
    }
    if (method === 'tools/list') {
      const inputSchema = { type: 'object' }
      return { tools: Object.keys(tools).map((name) => ({ name, description: name, inputSchema })) }
    }
    const tool = method === 'tools/call' ? tools[params.name] : undefined
    if (!tool) throw new Error(`There is no ${method} "${params.name}" here`)
    try {
      const result = await tool(params.arguments ?? {}, params.name)
      return { content: [{ type: 'text', text: JSON.stringify(result) }] }
    } catch (error) {
      return { content: [{ type: 'text', text: String(error) }], isError: true }
    }
  }

  async function take(line: string): Promise<void> {
    const request: Request = JSON.parse(line)
    // Notifications have no id and get no answer.
    if (request.id === undefined) return
    const reply = await answer(request).then(
      (result) => ({ result }),
      (error: Error) => ({ error: { code: -32601, message: error.message } }),
    )
    process.stdout.write(`${JSON.stringify({ jsonrpc: '2.0', id: request.id, ...reply })}\n`)
  }

  let unread = ''
  process.stdin.setEncoding('utf8').on('data', (text) => {
    const lines = (unread + text).split('\n')
    unread = lines.pop() ?? ''
    for (const line of lines) void take(line)
  })
}

export const adapterScript = (adapter: Adapter): string =>
  `(${serveTools})(${JSON.stringify(adapter)})\n`
