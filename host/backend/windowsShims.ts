/*
 * Copies programs from the application's resources to a folder of the user, then changes
 * `process.env.PATH`, which child processes inherit by default. The copies run side by side and
 * each catches its own error, so one failure stops neither the others nor the PATH change that
 * follows them. `putFirstOnPath` only computes the new value and tells what changed; assigning and
 * logging are left to its caller.
 */
import { copyFile, mkdir } from 'node:fs/promises'
import { homedir } from 'node:os'
import { join, win32 } from 'node:path'
import type { Logger } from '../log'

const programs = ['uvx.exe', 'uv.exe', 'npx.cmd']

/**
 * Copies the bundled programs that start tools (`uvx`, `npx`) to a folder that survives updates,
 * and puts it first on this process's PATH. Never rejects.
 */
export async function installWindowsShims(logger: Logger): Promise<void> {
  if (process.platform !== 'win32') return
  try {
    // With `||`, an empty variable falls back to the home folder too.
    const appData = process.env.LOCALAPPDATA || join(homedir(), 'AppData', 'Local')
    const folder = join(appData, 'Qem', 'bin')
    await mkdir(folder, { recursive: true })
    await Promise.all(
      programs.map(async (name) => {
        const target = join(folder, name)
        try {
          await copyFile(join(process.resourcesPath, 'bin', name), target)
          logger.info(`Copied Windows shim: ${name} to ${target}`)
        } catch (error) {
          logger.error(`Failed to copy shim ${name}`, error)
        }
      }),
    )
    const { path, change } = putFirstOnPath(folder, process.env.PATH ?? '')
    if (!change) return
    process.env.PATH = path
    logger.info(
      change === 'added'
        ? `Added ${folder} to PATH for Qem processes only`
        : `Moved ${folder} to beginning of PATH for Qem processes only`,
    )
  } catch (error) {
    logger.error('Failed to ensure Windows shims:', error)
  }
}

export function putFirstOnPath(
  folder: string,
  path: string,
): { path: string; change: 'added' | 'moved' | null } {
  const isFolder = (element: string) => element.toLowerCase() === folder.toLowerCase()
  const elements = path.split(win32.delimiter).filter(Boolean)
  const position = elements.findIndex(isFolder)
  if (position === 0) return { path, change: null }
  // Drops repeated entries as well: for the folder `C:\b`, the path `C:\a;c:\B;C:\b` becomes
  // `C:\b;C:\a` and counts as moved.
  const others = elements.filter((element) => !isFolder(element))
  return {
    path: [folder, ...others].join(win32.delimiter),
    change: position < 0 ? 'added' : 'moved',
  }
}
