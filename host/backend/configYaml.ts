import { readFile, realpath } from 'node:fs/promises'
import { homedir } from 'node:os'
import { posix, win32 } from 'node:path'
import { replaceFile } from '../files/replaceFile'
import type { Environment } from './childEnvironment'

interface System {
  platform: NodeJS.Platform
  env: Environment
  homeDir: string
}

const thisSystem = (): System => ({
  platform: process.platform,
  env: process.env,
  homeDir: homedir(),
})

const roamingFolder = ({ env, homeDir }: System): string =>
  env.APPDATA || win32.join(homeDir, 'AppData', 'Roaming')

/** Folder of the backends' configuration. */
export function getQemConfigDir(system: System = thisSystem()): string {
  const { platform, env, homeDir } = system
  const path = platform === 'win32' ? win32 : posix
  const [root, folder] = [env.QEM_PATH_ROOT, env.QEM_CONFIG_DIR].map((value) => value?.trim() ?? '')
  if (root && path.isAbsolute(root)) return path.join(root, 'config')
  if (folder && path.isAbsolute(folder)) return folder
  if (platform === 'win32') return path.join(roamingFolder(system), 'Velmont', 'qem', 'config')
  return path.join(env.XDG_CONFIG_HOME || path.join(homeDir, '.config'), 'qem')
}

/** Possible paths of config.yaml: the current one first, then those of older versions. */
export function listConfigYamlCandidates(system: System = thisSystem()): string[] {
  const windows = system.platform === 'win32'
  const path = windows ? win32 : posix
  const roaming = roamingFolder(system)
  const folders = [
    getQemConfigDir(system),
    ...(windows ? [path.join(roaming, 'Velmont', 'qem'), path.join(roaming, 'qem')] : []),
    path.join(system.homeDir, '.qcli', 'qem'),
  ]
  return [...new Set(folders.map((folder) => path.join(folder, 'config.yaml')))]
}

export interface ConfigYaml {
  path: string
  content: string
}

export async function readConfigYaml(): Promise<ConfigYaml | undefined> {
  for (const path of listConfigYamlCandidates()) {
    try {
      return { path, content: await readFile(path, 'utf8') }
    } catch {
      // Try the next path.
    }
  }
  return undefined
}

export async function writeConfigYaml({ path, content }: ConfigYaml): Promise<void> {
  // Follow a symbolic link instead of replacing it.
  await replaceFile(await realpath(path), content)
}
