import { statSync } from 'node:fs'
import { homedir } from 'node:os'
import { join, win32 } from 'node:path'
import { app } from 'electron'
import { isReadOnlyBundle } from '../../system/macBundle'
import { ownAppImage } from '../../system/startProgram'

/** Where the command-line tool may be and where it may go. */
export interface ToolPlaces {
  platform: NodeJS.Platform
  arch: string
  /** The application's id, where it lives in a Flatpak sandbox. */
  flatpakId?: string
  /** The tool that came with the application. */
  bundled?: string
  /** An AppImage or a disk image is only mounted for a while, and the bundled tool with it. */
  bundledVanishes: boolean
  /** A copy of our own: a downloaded tool, or one that outlives the mounted application. */
  ownCopy: string
  /** The commands that the user's terminal finds, in the order they are tried. */
  commands: string[]
  /** The command that needs no rights beyond the user's own. */
  userCommand: string
}

export function toolPlaces(): ToolPlaces {
  const { platform, arch, env } = process
  const name = platform === 'win32' ? 'qem.exe' : 'qem'
  const bundled = join(process.resourcesPath ?? '', 'bin', name)
  const userCommand = join(homedir(), '.local', 'bin', 'qem')
  return {
    platform,
    arch,
    flatpakId: env.FLATPAK_ID,
    bundled: app.isPackaged && isFile(bundled) ? bundled : undefined,
    bundledVanishes: ownAppImage() !== undefined || isReadOnlyBundle(),
    ownCopy: join(app.getPath('userData'), 'cli', name),
    commands: {
      win32: [windowsCommand()],
      darwin: ['/usr/local/bin/qem', '/opt/homebrew/bin/qem', userCommand],
    }[platform as string] ?? ['/usr/local/bin/qem', userCommand],
    userCommand,
  }
}

function windowsCommand(): string {
  const appData = process.env.LOCALAPPDATA || win32.join(homedir(), 'AppData', 'Local')
  return win32.join(appData, 'Programs', 'qem-cli', 'qem.exe')
}

const isFile = (path: string): boolean =>
  statSync(path, { throwIfNoEntry: false })?.isFile() ?? false
