import { log } from '../log'
import type { Environment } from './childEnvironment'
import { askLoginShell, getLoginShellVariables } from './loginShell'
import { removeAppImageVariables } from './removeAppImageVariables'
import { readWindowsPath } from './windowsPath'

/** Must be called before any other program is started. */
export function prepareEnvironment(): void {
  removeAppImageVariables()
  // Shells take up to seconds, and the first window needs the answer.
  void askLoginShell(log)
}

/** The variables that a new terminal of the user has and this process may lack. Never rejects. */
export async function readTerminal(): Promise<Environment | null> {
  return process.platform === 'win32'
    ? { Path: (await readWindowsPath()) ?? '' }
    : getLoginShellVariables(log)
}
