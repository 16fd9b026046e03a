import { once } from 'node:events'
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http'
import { app as application } from 'electron'
import type { McpAppSandboxRequest } from '../../../bridge/records/backend'
import { log } from '../../log'
import { answerSandboxRequest } from './answerRequest'
import { appHostName } from './appHostName'
import { AppPages } from './appPages'
import { buildMcpAppSandboxCsp } from './contentPolicy'
import { type AppDomains, normalizeDomains } from './domains'
import { checkTemplate, ProxyPages } from './proxyPages'
import { listSandboxPorts } from './sandboxPorts'

/** Serves MCP apps from an origin other than the application's pages. Starts with the first app. */
export class McpAppSandboxHost {
  private readonly proxyPages = new ProxyPages()
  private readonly appPages = new AppPages()
  private server: Promise<Server> | undefined

  /** Returns the address of the app's proxy page. */
  async start({ templateHtml, csp = {}, ...app }: Partial<McpAppSandboxRequest>): Promise<string> {
    checkTemplate(templateHtml)
    const port = portOf(await this.listen())
    const domains = normalizeDomains(csp)
    const { secret } = this.proxyPages.prepare(templateHtml, {
      hostName: appHostName(app, domains),
      csp: buildMcpAppSandboxCsp(domains, `http://*.localhost:${port}`),
    })
    return `http://127.0.0.1:${port}/mcp-app-proxy?${proxyQuery(secret, domains)}`
  }

  async close(): Promise<void> {
    const server = await this.server
    this.server = undefined
    server?.close()
    server?.closeAllConnections()
  }

  private listen(): Promise<Server> {
    this.server ??= this.openServer().catch((error: unknown) => {
      this.server = undefined
      throw error
    })
    return this.server
  }

  private async openServer(): Promise<Server> {
    const server = createServer((request, response) => void this.answer(request, response))
    await listenOnFirst(server, listSandboxPorts(application.getPath('userData')))
    server.on('error', (error) => log.error('MCP App sandbox host:', error))
    log.info(`MCP App sandbox host listening on 127.0.0.1:${portOf(server)}`)
    return server
  }

  private async answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    try {
      const { proxyPages, appPages } = this
      const { status, headers, body } = await answerSandboxRequest(request, {
        proxyPages,
        appPages,
      })
      response.writeHead(status, headers).end(body)
    } catch (error) {
      log.error('MCP App sandbox request failed:', error)
      if (!response.headersSent) response.writeHead(500)
      response.end('Internal Server Error')
    }
  }
}

async function listenOnFirst(server: Server, ports: number[]): Promise<void> {
  for (const port of ports) {
    server.listen(port, '127.0.0.1')
    try {
      await once(server, 'listening')
      return
    } catch (error) {
      if (port === ports.at(-1)) throw error
    }
  }
}

function portOf(server: Server): number {
  const address = server.address()
  if (!address || typeof address === 'string') throw new Error('sandbox host has no port')
  return address.port
}

/** Only the secret identifies the page; the domains are informative. */
function proxyQuery(secret: string, domains: AppDomains): URLSearchParams {
  const query = new URLSearchParams({ secret })
  const described = {
    connect_domains: domains.connectDomains,
    resource_domains: domains.resourceDomains,
    frame_domains: domains.frameDomains,
    base_uri_domains: domains.baseUriDomains,
    script_domains: domains.scriptDomains,
  }
  for (const [key, list] of Object.entries(described)) {
    if (list.length > 0) query.set(key, list.join(','))
  }
  return query
}
