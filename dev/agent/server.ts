import { createServer, type RequestListener, type Server } from 'node:http'
import { createServer as createTlsServer } from 'node:https'
import { WebSocketServer } from 'ws'
import { serveWindow } from './agent'
import type { Certificate } from './certificate'
import { answerMcpAppRequest } from './mcpAppProxy'
import { isSecret } from './secret'
import { socketStream } from './socketStream'

const addressOf = (url = '/') => new URL(`http://localhost${url}`)

export function createAgentServer(secret: string, certificate?: Certificate): Server {
  const answer: RequestListener = (request, response) => {
    const url = addressOf(request.url)
    const { pathname } = url
    if (pathname === '/status') response.end('ok')
    else if (pathname === '/acp') {
      // 406 tells a client with the right secret that this address expects a WebSocket.
      const known = isSecret(secret, request.headers['x-secret-key'])
      response.writeHead(known ? 406 : 401).end(known ? 'Use a WebSocket' : 'Wrong secret key')
    } else if (!answerMcpAppRequest(url, request, response, secret)) response.writeHead(404).end()
  }
  const server = certificate ? createTlsServer(certificate, answer) : createServer(answer)

  const sockets = new WebSocketServer({ noServer: true })
  server.on('upgrade', (request, connection, head) => {
    const { pathname, searchParams } = addressOf(request.url)
    if (pathname !== '/acp' || !isSecret(secret, searchParams.get('token'))) {
      connection.on('error', () => connection.destroy())
      connection.end('HTTP/1.1 401 Unauthorized\r\nConnection: close\r\nContent-Length: 0\r\n\r\n')
      return
    }
    sockets.handleUpgrade(request, connection, head, (socket) => {
      serveWindow(socketStream(socket), () => socket.terminate())
    })
  })
  return server
}
