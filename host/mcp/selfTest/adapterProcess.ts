import { type ChildProcessWithoutNullStreams, spawn } from 'node:child_process'
import { createInterface } from 'node:readline'
import { z } from 'zod'
import type { Environment } from '../../backend/childEnvironment'
import { toSpawnCommand } from './toSpawnCommand'

const message = z.object({
  jsonrpc: z.literal('2.0'),
  id: z.unknown().optional(),
  error: z.unknown().optional(),
  result: z.unknown().optional(),
})
type RpcMessage = z.infer<typeof message>

/** Undefined for other output, which adapters may print between their messages. */
function parseJsonRpcLine(line: string): RpcMessage | undefined {
  try {
    return message.safeParse(JSON.parse(line)).data
  } catch {
    return undefined
  }
}

/** An MCP server in a child process, which exchanges JSON lines with it. */
export class AdapterProcess {
  /** Resolves when the process has exited or could not be started. */
  readonly ended: Promise<{ errorCode: 'exited' | 'spawn_failed'; detail: string }>
  private readonly child: ChildProcessWithoutNullStreams
  private readonly waiting = new Map<unknown, (answer: RpcMessage) => void>()
  private errorOutput = ''

  constructor(command: string, commandArgs: string[], env: Environment) {
    const { cmd, args, shell } = toSpawnCommand(command, commandArgs)
    this.child = spawn(cmd, args, { shell, env, windowsHide: true })
    this.ended = new Promise((resolve) => {
      this.child.on('error', ({ message }) =>
        resolve({ errorCode: 'spawn_failed', detail: message }),
      )
      this.child.on('close', (code, signal) => {
        const detail = this.lastErrorOutput() || `adapter exited (code=${code} signal=${signal})`
        resolve({ errorCode: 'exited', detail })
      })
    })
    // The process has closed its input, so no answer can come any more.
    this.child.stdin.on('error', () => this.kill())
    this.child.stderr.setEncoding('utf8').on('data', (text) => {
      this.errorOutput = (this.errorOutput + text).slice(-8000)
    })
    createInterface({ input: this.child.stdout }).on('line', (line) => {
      const answer = parseJsonRpcLine(line)
      if (answer) this.waiting.get(answer.id)?.(answer)
    })
  }

  /** Last part of its error output. */
  lastErrorOutput(): string {
    return this.errorOutput.trim().slice(-600)
  }

  ask(method: string, params: object): Promise<RpcMessage> {
    const id = this.waiting.size + 1
    return new Promise((resolve) => {
      this.waiting.set(id, resolve)
      this.write({ jsonrpc: '2.0', id, method, params })
    })
  }

  tell(method: string): void {
    this.write({ jsonrpc: '2.0', method, params: {} })
  }

  kill(): void {
    this.child.kill('SIGKILL')
  }

  private write(sent: object): void {
    this.child.stdin.write(`${JSON.stringify(sent)}\n`)
  }
}
