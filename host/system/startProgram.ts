import { spawn } from 'node:child_process'

/**
 * Path of the AppImage that contains this program. The variables alone aren't enough: they are
 * inherited if the terminal was started from another AppImage.
 */
export function ownAppImage(
  { APPIMAGE, APPDIR }: Record<string, string | undefined> = process.env,
  program = process.execPath,
): string | undefined {
  return APPIMAGE && APPDIR && program.startsWith(`${APPDIR}/`) ? APPIMAGE : undefined
}

/** Starts a program that keeps running after this one exits. Rejects when it can't be started. */
export function startDetached(program: string, args: readonly string[]): Promise<void> {
  return new Promise((resolve, reject) => {
    const child = spawn(program, args, { detached: true, stdio: 'ignore' })
    child.once('error', reject)
    child.once('spawn', () => {
      child.unref()
      resolve()
    })
  })
}

/** Shell script that waits until process "$1" has exited. */
export const waitForEnd = 'while kill -0 "$1" 2>/dev/null; do sleep 0.2; done'

/** Starts a program as soon as a process has exited. */
export const startAfter = (
  processId: number,
  program: string,
  args: readonly string[] = [],
): Promise<void> => {
  const script = `${waitForEnd}; shift; exec "$@"`
  return startDetached('/bin/sh', ['-c', script, 'sh', String(processId), program, ...args])
}
