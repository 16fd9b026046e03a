import { mkdirSync } from 'node:fs'
import Module from 'node:module'
import { isMainThread } from 'node:worker_threads'
import { app, previousInstance } from './app'
import { startControl } from './control'
import * as electron from './electron'
import { systemPath } from './paths'

// `node -r` loads this before the application's main script, which then finds the stand-in.
const loader = Module as unknown as { _load: (name: string, ...rest: unknown[]) => unknown }
const load = loader._load
loader._load = (name, ...rest) => (name === 'electron' ? electron : load(name, ...rest))

// Threads of the application load this too, but it begins only once.
if (isMainThread) {
  waitForPreviousInstance()
  // Nobody else on this computer may look into the user's conversations and logs.
  mkdirSync(systemPath('userData'), { recursive: true, mode: 0o700 })
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => app.quit())
  setImmediate(async () => {
    await startControl()
    app.start()
  })
}

/** A restarted application begins when the one before has let go of its lock and its profile. */
function waitForPreviousInstance(): void {
  const pid = Number(process.env[previousInstance])
  delete process.env[previousInstance]
  const pause = new Int32Array(new SharedArrayBuffer(4))
  for (let tries = 0; pid && tries < 500 && isRunning(pid); tries += 1)
    Atomics.wait(pause, 0, 0, 10)
}

function isRunning(pid: number): boolean {
  try {
    return process.kill(pid, 0)
  } catch {
    return false
  }
}
