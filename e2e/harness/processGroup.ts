import { type ChildProcess, spawn } from 'node:child_process'
import { readdirSync, readFileSync } from 'node:fs'
import { setTimeout as delay } from 'node:timers/promises'
import { cleanUpLater } from './leftovers'

/** A program and all processes that it starts. All of them are killed when the tests end. */
export class ProcessGroup {
  readonly leader: ChildProcess
  readonly ended: Promise<number | null>
  output = ''

  constructor(program: string, args: string[], cwd: string, env: NodeJS.ProcessEnv) {
    const stdio: ['ignore', 'pipe', 'pipe'] = ['ignore', 'pipe', 'pipe']
    this.leader = spawn(program, args, { cwd, env, stdio, detached: true })
    for (const stream of [this.leader.stdout, this.leader.stderr]) {
      stream?.on('data', (chunk) => {
        this.output += chunk
      })
    }
    this.ended = new Promise((resolve) => this.leader.once('exit', resolve))
    if (this.leader.pid) cleanUpLater({ group: this.leader.pid })
  }

  /** Whether any process of the group runs, including an application that restarted itself. */
  isRunning(): boolean {
    try {
      return this.leader.pid !== undefined && process.kill(-this.leader.pid, 0)
    } catch {
      return false
    }
  }

  /** Kills the whole group at once, like a power cut. */
  async kill(): Promise<void> {
    if (this.leader.pid) process.kill(-this.leader.pid, 'SIGKILL')
    while (this.isRunning()) await delay(50)
  }

  /** Ids of the group's processes whose command line matches. Works only on Linux. */
  find(command: RegExp): number[] {
    return readdirSync('/proc')
      .filter((name) => /^\d+$/.test(name))
      .filter((pid) => {
        const [, group] = /\) \S \d+ (\d+)/.exec(readProcess(pid, 'stat')) ?? []
        const isOurs = group === String(this.leader.pid)
        return isOurs && command.test(readProcess(pid, 'cmdline').replaceAll('\0', ' '))
      })
      .map(Number)
  }
}

function readProcess(pid: string, file: string): string {
  try {
    return readFileSync(`/proc/${pid}/${file}`, 'utf8')
  } catch {
    return ''
  }
}
