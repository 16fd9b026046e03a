import { existsSync } from 'node:fs'

/** Explains a failed start where the system's error message is misleading. */
export function spawnErrorCause(
  error: NodeJS.ErrnoException,
  { binaryPath, workingDir }: { binaryPath: string; workingDir: string },
): string | null {
  if (error.code === 'ENOEXEC') {
    return `The qem binary at ${binaryPath} is not runnable on this platform — replace it with a build for this platform`
  }
  return existsSync(workingDir) ? null : `The folder ${workingDir} does not exist.`
}
