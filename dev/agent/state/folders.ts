import { homedir } from 'node:os'
import { isAbsolute, join } from 'node:path'

function folderFrom(variable: string): string | undefined {
  const path = process.env[variable]?.trim()
  return path && isAbsolute(path) ? path : undefined
}

const root = folderFrom('QEM_PATH_ROOT')
const userConfig = folderFrom('XDG_CONFIG_HOME') ?? join(homedir(), '.config')

/** Files that people and other programs edit too: config.yaml, recipes, skills. */
export const configFolder = root
  ? join(root, 'config')
  : (folderFrom('QEM_CONFIG_DIR') ?? join(userConfig, 'qem'))

/** Files that only backends write. The desktop application watches schedule.json in here. */
export const dataFolder = root ?? join(homedir(), '.local', 'share', 'qem')
