import { ownAppImage } from '../system/startProgram'
import type { Environment } from './childEnvironment'

/** Search paths that an AppImage extends by folders of its own. */
const searchPaths = ['PATH', 'LD_LIBRARY_PATH', 'XDG_DATA_DIRS', 'GSETTINGS_SCHEMA_DIR']

/**
 * Removes what an AppImage sets for its own program, because other programs break on it: they would
 * load the AppImage's libraries, and zsh gives each command the name in `ARGV0`. `APPIMAGE` and
 * `APPDIR` stay, as updates and restarts need them.
 */
export function removeAppImageVariables(
  env: Environment = process.env,
  program = process.execPath,
): void {
  const { APPDIR } = env
  if (!ownAppImage(env, program)) return
  delete env.ARGV0
  for (const name of searchPaths) {
    const others = env[name]
      ?.split(':')
      .filter((folder) => folder && folder !== APPDIR && !folder.startsWith(`${APPDIR}/`))
    if (others?.length) env[name] = others.join(':')
    else delete env[name]
  }
}
