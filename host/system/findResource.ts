import { existsSync } from 'node:fs'
import { join } from 'node:path'

/** Path of a sound or picture, in the installed application or beside the host's bundle. */
export const findResource = (folder: 'sounds' | 'images', name: string): string | undefined =>
  [join(process.resourcesPath ?? '', folder, name), join(__dirname, folder, name)].find((path) =>
    existsSync(path),
  )
