import { homedir } from 'node:os'
import { posix, win32 } from 'node:path'

export type Environment = Record<string, string | undefined>

interface BackendEnvironment {
  secret: string
  binaryPath: string
  loginShellPath?: string | null
}

/**
 * Variable that keeps Windows from running programs such as git from the current folder, where a
 * stranger may have put them. Removed for the backend, which should behave like a terminal.
 */
export const programSearch = { name: 'NoDefaultCurrentDirectoryInExePath', hostValue: 'qem-host' }

/** Environment of the backend process, with the user's own tools on its search path. */
export function buildBackendEnv(
  { secret, binaryPath, loginShellPath }: BackendEnvironment,
  host: Environment = process.env,
  platform = process.platform,
): Environment {
  const windows = platform === 'win32'
  const path = windows ? win32 : posix
  const env = { ...host }
  const home = host.HOME || homedir()
  env.HOME = home

  // Variable names are case-insensitive on Windows, so a second spelling would hide the new value.
  const pathNames = Object.keys(env).filter((name) =>
    windows ? name.toLowerCase() === 'path' : name === 'PATH',
  )
  const hostPath = pathNames.map((name) => env[name]).find(Boolean)
  for (const name of pathNames) delete env[name]
  env[windows ? 'Path' : 'PATH'] = [path.dirname(binaryPath), hostPath, loginShellPath]
    .filter(Boolean)
    .join(path.delimiter)

  if (windows) {
    if (env[programSearch.name] === programSearch.hostValue) delete env[programSearch.name]
    env.USERPROFILE = home
    env.APPDATA ||= path.join(home, 'AppData', 'Roaming')
    env.LOCALAPPDATA ||= path.join(home, 'AppData', 'Local')
  }
  env.QEM_SERVER__SECRET_KEY = secret
  return env
}
