// Proxy between a window and its agent that behaves like a slow, unreliable network. SIGUSR2 breaks
// the connections, SIGHUP ends the agent. Other commands go straight to the agent's program.
import { spawn } from 'node:child_process'
import { rmSync, writeFileSync } from 'node:fs'
import { connect, createServer } from 'node:net'
import { join } from 'node:path'

const { FAULTS_AGENT: program, FAULTS_FOLDER: folder } = process.env
const delay = 60
const args = process.argv.slice(2)
const port = args.indexOf('--port') + 1
const outer = Number(args[port])
const sockets = new Set()

/** Forwards data with a delay. Data still in transit when the connection breaks is lost. */
function pass(from, to) {
  from.on('data', (data) => setTimeout(() => to.destroyed || to.write(data), delay))
  from.on('error', () => {})
  from.on('close', () => setTimeout(() => to.destroy(), delay))
  sockets.add(from)
  from.on('close', () => sockets.delete(from))
}

function serve() {
  const server = createServer()
  server.listen(0, '127.0.0.1', () => {
    const inner = server.address().port
    server.close(() => {
      args[port] = String(inner)
      start()
      createServer((socket) => {
        const agent = connect(inner, '127.0.0.1')
        pass(socket, agent)
        pass(agent, socket)
      }).listen(outer, '127.0.0.1')
    })
  })
  const file = join(folder, String(outer))
  writeFileSync(file, String(process.pid))
  process.on('exit', () => rmSync(file, { force: true }))
  process.on('SIGUSR2', () => {
    for (const socket of sockets) socket.destroy()
  })
}

function start() {
  const agent = spawn(program, args, { stdio: 'inherit' })
  agent.on('exit', (code) => process.exit(code ?? 1))
  process.on('SIGTERM', () => agent.kill('SIGTERM'))
  process.on('SIGHUP', () => agent.kill('SIGKILL'))
}

if (port > 0) serve()
else start()
