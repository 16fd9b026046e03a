import { type ChildProcess, execFile } from 'node:child_process'
import { setTimeout as delay } from 'node:timers/promises'
import { promisify } from 'node:util'
import type { Logger } from '../log'

/** How long a backend may take to exit before it is killed. */
export const stopGraceMs = 5000

export const hasExited = ({ pid, exitCode, signalCode }: ChildProcess): boolean =>
  pid !== undefined && (exitCode !== null || signalCode !== null)

export function requestExit(pid: number, logger: Logger): void {
  if (process.platform === 'win32') void killWithChildren(pid, logger)
  else process.kill(pid, 'SIGTERM')
}

/** Windows can only kill a process, and without `/t` its child processes would live on. */
async function killWithChildren(pid: number, logger: Logger): Promise<void> {
  try {
    const args = ['/pid', String(pid), '/f', '/t']
    await promisify(execFile)('taskkill', args, { windowsHide: true })
  } catch (error) {
    logger.error('Error while terminating qem serve process:', error)
  }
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
