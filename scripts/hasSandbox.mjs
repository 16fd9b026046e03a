import { spawnSync } from 'node:child_process'

/**
 * Whether Electron and Chromium can protect themselves by their sandbox. They refuse to start with
 * it as root, and where Linux keeps user namespaces from unknown programs, as Ubuntu does.
 */
export function hasSandbox() {
  if (process.getuid?.() === 0) return false
  if (process.platform !== 'linux') return true
  return spawnSync('unshare', ['-Ur', 'true'], { stdio: 'ignore' }).status === 0
}
