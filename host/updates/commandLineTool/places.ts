import { statSync } from 'node:fs'
import { homedir } from 'node:os'
import { join, win32 } from 'node:path'
import { app } from 'electron'
import { isReadOnlyBundle } from '../../system/macBundle'
import { ownAppImage } from '../../system/startProgram'

/** Possible locations of the command-line tool. */
export interface ToolPlaces {
  platform: NodeJS.Platform
  arch: string
  /** Set when the application runs in a Flatpak sandbox. */
  flatpakId?: string
  /** The tool that is part of the application package. */
  bundled?: string
  /** True for an AppImage or disk image: its files are gone when it is unmounted. */
  bundledVanishes: boolean
  /** The application's own copy: downloaded, or saved from a package that gets unmounted. */
  ownCopy: string
  /** Paths on the search path of the user's terminal, preferred ones first. */
  commands: string[]
  /** The command that can be installed without administrator rights. */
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
