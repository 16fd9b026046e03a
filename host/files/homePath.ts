import { homedir } from 'node:os'
import { join } from 'node:path'

/** "~" and whatever follows it lie in the user's home folder. */
export const expandHomePath = (path: string): string =>
  path.startsWith('~') ? join(homedir(), path.slice(1)) : path

/** What a page may hand over as the path of a local file. */
export const isPath = (path: unknown): path is string =>
  typeof path === 'string' && path.trim() !== '' && path.length <= 4096
