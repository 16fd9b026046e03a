import { type ChildProcess, execFile } from 'node:child_process'
import { setTimeout as delay } from 'node:timers/promises'
import type { Logger } from '../log'

/** How long a backend may take to exit before it is killed. */
export const stopGraceMs = 5000

export const hasExited = ({ pid, exitCode, signalCode }: ChildProcess): boolean =>
  pid !== undefined && (exitCode !== null || signalCode !== null)

export function requestExit(pid: number, logger: Logger): void {
  if (process.platform !== 'win32') {
    process.kill(pid, 'SIGTERM')
    return
  }
  // Windows can only kill a process, and without `/t` its child processes would live on.
  execFile('taskkill', ['/pid', String(pid), '/f', '/t'], { windowsHide: true }, (error) => {
    if (error) logger.error('Error while terminating qem serve process:', error)
  })
}

/** Asks the process to exit, and kills it after the grace period. */
export async function terminateProcess(
  child: ChildProcess,
  graceMs: number,
  logger: Logger,
): Promise<void> {
  if (child.pid === undefined || hasExited(child)) return
  logger.info('Terminating qem serve')
  const exit = new Promise<void>((resolve) => child.once('exit', () => resolve()))
  requestExit(child.pid, logger)
  await Promise.race([exit, delay(graceMs, undefined, { ref: false })])
  // On Windows too, where `taskkill` may be forbidden.
  if (!hasExited(child)) child.kill('SIGKILL')
}
