import { homedir } from 'node:os'
import { join } from 'node:path'

/** Replaces a leading "~" by the home folder. */
export const expandHomePath = (path: string): string =>
  path.startsWith('~') ? join(homedir(), path.slice(1)) : path

/** Validates a path that comes from a page. */
export const isPath = (path: unknown): path is string =>
  typeof path === 'string' && path.trim() !== '' && path.length <= 4096
