import { statSync } from 'node:fs'
import { join, resolve } from 'node:path'

interface Build {
  isPackaged: boolean
  resourcesPath?: string
}

/** Finds the backend program: `QEM_BINARY`, the one installed with the application, or a build. */
export function resolveQemBinary({ isPackaged, resourcesPath }: Build): string {
  const override = process.env.QEM_BINARY
  if (override) {
    if (isPackaged) throw new Error('QEM_BINARY is only supported in development builds')
    const path = resolve(override)
    if (isFile(path)) return path
    throw new Error(`Invalid QEM_BINARY path: ${override} (pwd is ${process.cwd()})`)
  }

  const name = process.platform === 'win32' ? 'qem.exe' : 'qem'
  const candidates =
    isPackaged && resourcesPath
      ? [join(resourcesPath, 'bin', name), join(resourcesPath, name)]
      : [
          resolve('src', 'bin', name),
          resolve('..', '..', 'target', 'release', name),
          resolve('..', '..', 'target', 'debug', name),
        ]
  const found = candidates.find(isFile)
  if (found) return found
  throw new Error(`Qem binary not found in any of the possible paths: ${candidates.join(', ')}`)
}

function isFile(path: string): boolean {
  try {
    return statSync(path).isFile()
  } catch {
    return false
  }
}
