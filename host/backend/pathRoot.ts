import { homedir } from 'node:os'
import { posix, win32 } from 'node:path'
import type { Environment } from './childEnvironment'

/**
 * Cleans `QEM_PATH_ROOT`, the backend's data folder, in the environment it is given: "~" becomes
 * the home folder, and a value that names no fixed folder is removed.
 */
export function normalizePathRoot(
  env: Environment,
  platform = process.platform,
  home = homedir(),
): string | undefined {
  const path = platform === 'win32' ? win32 : posix
  const value = env.QEM_PATH_ROOT?.trim() ?? ''
  const expanded = value.startsWith('~') ? path.join(home, value.slice(1)) : value
  // On Windows a lone leading backslash depends on the current drive.
  const fixed =
    path.isAbsolute(expanded) && (platform !== 'win32' || path.parse(expanded).root.length > 1)
  if (fixed) env.QEM_PATH_ROOT = expanded
  else delete env.QEM_PATH_ROOT
  return env.QEM_PATH_ROOT
}
