import { type ChildProcess, spawn } from 'node:child_process'

type Leftover = { group: number } | { folder: string }

let guard: ChildProcess | undefined

/**
 * Kills a process group or removes a folder once the tests are over. A separate process does this,
 * so that it also happens when the tests crash or are killed.
 */
export function cleanUpLater(leftover: Leftover): void {
  if (!guard) {
    guard = spawn(process.execPath, ['-e', `(${cleanUp})(require)`], {
      stdio: ['pipe', 'ignore', 'ignore'],
      detached: true,
    })
    guard.unref()
  }
  guard.stdin?.write(`${JSON.stringify(leftover)}\n`)
}

/**
 * Runs in the guard process, which gets only this function's source. Its standard input ends when
 * the test process does.
 */
async function cleanUp(require: NodeJS.Require): Promise<void> {
  const { rmSync }: typeof import('node:fs') = require('node:fs')
  const { text }: typeof import('node:stream/consumers') = require('node:stream/consumers')
  const { setTimeout }: typeof import('node:timers/promises') = require('node:timers/promises')

  const lines = (await text(process.stdin)).split('\n').filter(Boolean)
  for (const { group } of lines.map((line) => JSON.parse(line))) {
    try {
      if (group) process.kill(-group, 'SIGKILL')
    } catch {
      // The whole group has already ended.
    }
  }
  // Killed processes may take a moment to stop writing.
  await setTimeout(500)
  for (const { folder } of lines.map((line) => JSON.parse(line))) {
    if (folder) rmSync(folder, { recursive: true, force: true })
  }
}
