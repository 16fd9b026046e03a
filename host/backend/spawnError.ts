import { accessSync, constants, existsSync } from 'node:fs'

/** Explains a failed start where the system's error message is misleading. */
export function spawnErrorCause(
  error: NodeJS.ErrnoException,
  { binaryPath, workingDir }: { binaryPath: string; workingDir: string },
): string | null {
  if (error.code === 'ENOEXEC') {
    return `The qem binary at ${binaryPath} is not runnable on this platform — replace it with a build for this platform`
  }
  if (!existsSync(workingDir)) return `The folder ${workingDir} does not exist.`
  try {
    accessSync(workingDir, constants.X_OK)
    return null
  } catch {
    return `The folder ${workingDir} can’t be opened.`
  }
}
