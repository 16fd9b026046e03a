import { spawn } from 'node:child_process'

/**
 * The AppImage that a program runs from. The variables alone don't tell: an application inherits
 * them when the terminal it is started in came from another AppImage.
 */
export function ownAppImage(
  { APPIMAGE, APPDIR }: Record<string, string | undefined> = process.env,
  program = process.execPath,
): string | undefined {
  return APPIMAGE && APPDIR && program.startsWith(`${APPDIR}/`) ? APPIMAGE : undefined
}

/** Starts a program that outlives this one. Fails when it can't be started. */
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

/** Lines of a shell script that wait until the process "$1" has ended. */
export const waitForEnd = 'while kill -0 "$1" 2>/dev/null; do sleep 0.2; done'

/** Starts a program once a process has ended. */
export const startAfter = (
  processId: number,
  program: string,
  args: readonly string[] = [],
): Promise<void> => {
  const script = `${waitForEnd}; shift; exec "$@"`
  return startDetached('/bin/sh', ['-c', script, 'sh', String(processId), program, ...args])
}
