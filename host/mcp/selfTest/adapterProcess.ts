import { type ChildProcessWithoutNullStreams, spawn } from 'node:child_process'
import { createInterface } from 'node:readline'
import { z } from 'zod'
import { toSpawnCommand } from './toSpawnCommand'

const message = z.object({
  jsonrpc: z.literal('2.0'),
  id: z.unknown().optional(),
  error: z.unknown().optional(),
  result: z.unknown().optional(),
})
type RpcMessage = z.infer<typeof message>

/** Adapters may write other lines between their messages. */
function parseJsonRpcLine(line: string): RpcMessage | undefined {
  try {
    return message.safeParse(JSON.parse(line)).data
  } catch {
    return undefined
  }
}

/** An MCP server in a process of its own, spoken to in lines of JSON. */
export class AdapterProcess {
  /** Tells how the process ended, or why it never started. */
  readonly ended: Promise<{ errorCode: 'exited' | 'spawn_failed'; detail: string }>
  private readonly child: ChildProcessWithoutNullStreams
  private readonly waiting = new Map<unknown, (answer: RpcMessage) => void>()
  private errorOutput = ''

  constructor(command: string, commandArgs: string[], envs: Record<string, string>) {
    const { cmd, args, shell } = toSpawnCommand(command, commandArgs)
    const env = { ...process.env, ...envs }
    this.child = spawn(cmd, args, { shell, env, windowsHide: true })
    this.ended = new Promise((resolve) => {
      this.child.on('error', ({ message }) =>
        resolve({ errorCode: 'spawn_failed', detail: message }),
      )
      this.child.on('close', (code, signal) => {
        const detail = this.complaint() || `adapter exited (code=${code} signal=${signal})`
        resolve({ errorCode: 'exited', detail })
      })
    })
    // It reads no more, so it can't answer either.
    this.child.stdin.on('error', () => this.kill())
    this.child.stderr.setEncoding('utf8').on('data', (text) => {
      this.errorOutput = (this.errorOutput + text).slice(-8000)
    })
    createInterface({ input: this.child.stdout }).on('line', (line) => {
      const answer = parseJsonRpcLine(line)
      if (answer) this.waiting.get(answer.id)?.(answer)
    })
  }

  /** The end of what it wrote to its error output. */
  complaint(): string {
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
