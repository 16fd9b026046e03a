import { type ChildProcess, spawn } from 'node:child_process'

type Leftover = { group: number } | { folder: string }

let guard: ChildProcess | undefined

/**
 * Has a process group ended or a folder removed once the tests are over. A process of its own does
 * that, so that it also happens when the tests crash or are killed.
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

/** Runs in the guard, from its source alone. Its input ends with the process of the tests. */
async function cleanUp(require: NodeJS.Require): Promise<void> {
  const { rmSync }: typeof import('node:fs') = require('node:fs')
  const { text }: typeof import('node:stream/consumers') = require('node:stream/consumers')
  const { setTimeout }: typeof import('node:timers/promises') = require('node:timers/promises')

  const lines = (await text(process.stdin)).split('\n').filter(Boolean)
  for (const { group } of lines.map((line) => JSON.parse(line))) {
    try {
      if (group) process.kill(-group, 'SIGKILL')
    } catch {
      // All of it had ended already.
    }
  }
  // What was just killed may still be writing.
  await setTimeout(500)
  for (const { folder } of lines.map((line) => JSON.parse(line))) {
    if (folder) rmSync(folder, { recursive: true, force: true })
  }
}
