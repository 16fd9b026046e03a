import { homedir } from 'node:os'
import { posix, win32 } from 'node:path'
import type { Environment } from './childEnvironment'

/**
 * Normalizes `QEM_PATH_ROOT`, the backend's data folder, in the given environment: expands "~" and
 * removes a value that is no absolute path.
 */
export function normalizePathRoot(
  env: Environment,
  platform = process.platform,
  home = homedir(),
): string | undefined {
  const path = platform === 'win32' ? win32 : posix
  const value = env.QEM_PATH_ROOT?.trim() ?? ''
  const expanded = value.startsWith('~') ? path.join(home, value.slice(1)) : value
  // On Windows a path with a single leading backslash is relative to the current drive.
  const fixed =
    path.isAbsolute(expanded) && (platform !== 'win32' || path.parse(expanded).root.length > 1)
  if (fixed) env.QEM_PATH_ROOT = expanded
  else delete env.QEM_PATH_ROOT
  return env.QEM_PATH_ROOT
}
