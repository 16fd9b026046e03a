import { mkdirSync } from 'node:fs'
import Module from 'node:module'
import { isMainThread } from 'node:worker_threads'
import { app, previousInstance } from './app'
import { startControl } from './control'
import * as electron from './electron'
import { systemPath } from './paths'

// Loaded by `node -r` before the main script, whose `require('electron')` then gets the stand-in.
const loader = Module as unknown as { _load: (name: string, ...rest: unknown[]) => unknown }
const load = loader._load
loader._load = (name, ...rest) => (name === 'electron' ? electron : load(name, ...rest))

// Worker threads load this file too, but must not start the application again.
if (isMainThread) {
  waitForPreviousInstance()
  try {
    // Only the user may read this folder, since it holds conversations and logs.
    mkdirSync(systemPath('userData'), { recursive: true, mode: 0o700 })
  } catch {
    // The application is then refused the single-instance lock, as with the real runtime.
  }
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => app.quit())
  setImmediate(async () => {
    await startControl()
    app.start()
  })
}

/** Waits until the process before a restart has released its lock and profile. */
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
