import { type ChildProcess, execFile } from 'node:child_process'
import { setTimeout as delay } from 'node:timers/promises'
import type { Logger } from '../log'

export const hasExited = ({ pid, exitCode, signalCode }: ChildProcess): boolean =>
  pid !== undefined && (exitCode !== null || signalCode !== null)

export function askToEnd(pid: number, logger: Logger): void {
  if (process.platform !== 'win32') {
    process.kill(pid, 'SIGTERM')
    return
  }
  // Windows has no request to end, and leaves a process's children behind.
  execFile('taskkill', ['/pid', String(pid), '/f', '/t'], { windowsHide: true }, (error) => {
    if (error) logger.error('Error while terminating qem serve process:', error)
  })
}

/** Asks the backend to end, and kills it when it doesn't within the grace. */
export async function terminateProcess(
  child: ChildProcess,
  graceMs: number,
  logger: Logger,
): Promise<void> {
  if (child.pid === undefined || hasExited(child)) return
  logger.info('Terminating qem serve')
  const exit = new Promise<void>((resolve) => child.once('exit', () => resolve()))
  askToEnd(child.pid, logger)
  await Promise.race([exit, delay(graceMs, undefined, { ref: false })])
  if (!hasExited(child) && process.platform !== 'win32') child.kill('SIGKILL')
}
