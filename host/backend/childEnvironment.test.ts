/*
 * Checks, as tables of inputs and exact results, which variables the agent inherits and how search
 * paths are put together. The main table runs each start through removeAppImageVariables and then
 * buildBackendEnv, the order in which the second relies on the cleaned host variables. Two smaller
 * tables cover the data folder setting and the place of the shims on a Windows path. The platform
 * is a parameter throughout, so all cases run on any system.
 */
import { expect, test } from 'vitest'
import { buildBackendEnv, type Environment, programSearch } from './childEnvironment'
import { normalizePathRoot } from './pathRoot'
import { removeAppImageVariables } from './removeAppImageVariables'
import { putFirstOnPath } from './windowsShims'

/**
 * One way to start the application. Where host and terminal disagree, the host's setting wins: in
 * the GNOME case the shell's http_proxy is left out because the session has its own HTTP_PROXY.
 * The PATH is the exception, as both are merged.
 */
interface Start {
  from: string
  platform: NodeJS.Platform
  /**
   * Path of the application's executable, from which the test derives the backend's path.
   */
  program: string
  /** What the system gives to the application. */
  host: Environment
  /** What the user's terminal has. */
  terminal?: Environment
  /** What the agent and its programs get. */
  agent: Environment
}

const mac = { platform: 'darwin', program: '/Applications/Qem.app/Contents/MacOS/Qem' } as const
/**
 * This program lies outside /tmp/a, so in the case of the other AppImage the variables are not its
 * own and stay untouched, even ARGV0 and the PATH entry. The AppImage case sets its own program,
 * inside APPDIR, and loses them.
 */
const linux = { platform: 'linux', program: '/opt/qem/qem' } as const
/**
 * Paths are compared without regard to case here: C:\Windows of the host and c:\windows of the
 * terminal end up as one entry, in the host's spelling.
 */
const windows = { platform: 'win32', program: 'C:\\Qem\\qem.exe' } as const
const ann = 'C:\\Users\\Ann'
/**
 * The service case has none of these in its host variables but expects them all for the agent, as
 * folders under its HOME. The code page case has HOME on another drive and must keep the values it
 * was given.
 */
const profile = {
  USERPROFILE: ann,
  APPDATA: `${ann}\\AppData\\Roaming`,
  LOCALAPPDATA: `${ann}\\AppData\\Local`,
}

/**
 * Each agent lists the full result, so a variable left out there must not be passed on, such as
 * OPENAI_API_KEY and QEM_PATH_ROOT from the first terminal. The PATH takes the terminal's order
 * plus what only the host has: /snap/bin goes in front in the GNOME case. If the terminal merely
 * reorders the same folders, as with the venv, the host's order stays. The program's bin folder
 * comes last, but first on Windows. With a proxy set, the local addresses are added to the
 * exceptions: corp.example becomes corp.example,localhost,127.0.0.1.
 */
const starts: Start[] = [
  {
    from: 'the Dock, behind a proxy that only the shell knows',
    ...mac,
    host: { HOME: '/Users/ann', PATH: '/usr/bin:/bin:/usr/sbin:/sbin' },
    terminal: {
      PATH: '/opt/homebrew/bin:/usr/local/bin:/usr/bin:/bin:/usr/sbin:/sbin',
      LANG: 'de_DE.UTF-8',
      https_proxy: 'http://proxy.corp:8080',
      NODE_EXTRA_CA_CERTS: '/etc/corp.pem',
      OPENAI_API_KEY: 'of another program',
      QEM_PATH_ROOT: '/old',
    },
    agent: {
      HOME: '/Users/ann',
      PATH: '/opt/homebrew/bin:/usr/local/bin:/usr/bin:/bin:/usr/sbin:/sbin:/Applications/Qem.app/Contents/MacOS/bin',
      LANG: 'en_US.UTF-8',
      https_proxy: 'http://proxy.corp:8080',
      NO_PROXY: 'localhost,127.0.0.1',
      NODE_EXTRA_CA_CERTS: '/etc/corp.pem',
      UV_SYSTEM_CERTS: 'true',
    },
  },
  {
    from: 'a macOS terminal with an active venv, which a new shell moves behind the system',
    ...mac,
    host: { HOME: '/Users/ann', LANG: 'C', PATH: '/venv/bin:/opt/homebrew/bin:/usr/bin:/bin' },
    terminal: { PATH: '/usr/bin:/bin:/venv/bin:/opt/homebrew/bin' },
    agent: {
      HOME: '/Users/ann',
      LANG: 'C',
      PATH: '/venv/bin:/opt/homebrew/bin:/usr/bin:/bin:/Applications/Qem.app/Contents/MacOS/bin',
      UV_SYSTEM_CERTS: 'true',
    },
  },
  {
    from: 'Ubuntu’s GNOME, with a proxy of its own',
    ...linux,
    host: {
      HOME: '/home/ann',
      XDG_CURRENT_DESKTOP: 'Unity',
      ORIGINAL_XDG_CURRENT_DESKTOP: 'ubuntu:GNOME',
      PATH: '/usr/local/bin:/usr/bin:/snap/bin',
      HTTP_PROXY: 'http://session:1',
      no_proxy: 'corp.example',
    },
    terminal: {
      PATH: '/home/ann/.nvm/v24/bin:/home/ann/.local/bin:/usr/local/bin:/usr/bin',
      http_proxy: 'http://shell:2',
    },
    agent: {
      HOME: '/home/ann',
      XDG_CURRENT_DESKTOP: 'ubuntu:GNOME',
      ORIGINAL_XDG_CURRENT_DESKTOP: 'ubuntu:GNOME',
      PATH: '/snap/bin:/home/ann/.nvm/v24/bin:/home/ann/.local/bin:/usr/local/bin:/usr/bin:/opt/qem/bin',
      HTTP_PROXY: 'http://session:1',
      no_proxy: 'corp.example,localhost,127.0.0.1',
      UV_SYSTEM_CERTS: 'true',
      NODE_USE_SYSTEM_CA: '1',
    },
  },
  {
    from: 'an AppImage, with zsh',
    platform: 'linux',
    program: '/tmp/.mount_Qem1/qem',
    host: {
      HOME: '/home/ann',
      APPIMAGE: '/home/ann/Qem.AppImage',
      APPDIR: '/tmp/.mount_Qem1',
      ARGV0: './Qem.AppImage',
      PATH: '/tmp/.mount_Qem1:/tmp/.mount_Qem1/usr/sbin:/usr/bin',
      LD_LIBRARY_PATH: '/tmp/.mount_Qem1/usr/lib',
      XDG_DATA_DIRS: '/tmp/.mount_Qem1/usr/share/::/usr/share/gnome:/usr/share/',
      GSETTINGS_SCHEMA_DIR: '/tmp/.mount_Qem1/usr/share/glib-2.0/schemas:/opt/schemas',
    },
    terminal: { PATH: '/home/ann/.cargo/bin:/usr/bin' },
    agent: {
      HOME: '/home/ann',
      APPIMAGE: '/home/ann/Qem.AppImage',
      APPDIR: '/tmp/.mount_Qem1',
      PATH: '/home/ann/.cargo/bin:/usr/bin:/tmp/.mount_Qem1/bin',
      XDG_DATA_DIRS: '/usr/share/gnome:/usr/share/',
      GSETTINGS_SCHEMA_DIR: '/opt/schemas',
      UV_SYSTEM_CERTS: 'true',
      NODE_USE_SYSTEM_CA: '1',
    },
  },
  {
    from: 'a terminal that another AppImage has opened',
    ...linux,
    host: { HOME: '/home/ann', APPIMAGE: '/a', APPDIR: '/tmp/a', ARGV0: 'a', PATH: '/tmp/a:/bin' },
    agent: {
      HOME: '/home/ann',
      APPIMAGE: '/a',
      APPDIR: '/tmp/a',
      ARGV0: 'a',
      PATH: '/tmp/a:/bin:/opt/qem/bin',
      UV_SYSTEM_CERTS: 'true',
      NODE_USE_SYSTEM_CA: '1',
    },
  },
  {
    from: 'a Windows with code page 936, where a tool was installed since',
    ...windows,
    host: {
      ...profile,
      HOME: 'H:\\',
      PATH: 'C:\\Qem\\shims;C:\\Windows',
      [programSearch.name]: programSearch.hostValue,
    },
    terminal: { Path: 'c:\\windows;C:\\New\\bin' },
    agent: {
      ...profile,
      HOME: 'H:\\',
      Path: 'C:\\Qem\\bin;C:\\Qem\\shims;C:\\Windows;C:\\New\\bin',
      PYTHONIOENCODING: 'utf-8',
      UV_SYSTEM_CERTS: 'true',
      NODE_USE_SYSTEM_CA: '1',
    },
  },
  {
    from: 'a Windows service without a profile, by someone with settings of their own',
    ...windows,
    host: { HOME: ann, Path: '', PYTHONIOENCODING: 'gbk', NODE_USE_SYSTEM_CA: '0' },
    agent: {
      ...profile,
      HOME: ann,
      Path: 'C:\\Qem\\bin',
      PYTHONIOENCODING: 'gbk',
      UV_SYSTEM_CERTS: 'true',
      NODE_USE_SYSTEM_CA: '0',
    },
  },
]

test.each(starts)('the agent’s environment when started from $from', (start) => {
  const { platform, program, terminal, agent } = start
  // removeAppImageVariables changes the object it is given, so it gets a copy and the table stays
  // intact.
  const host = { ...start.host }
  removeAppImageVariables(host, program)
  // Replaces the file name and reuses the separator before it: /opt/qem/qem becomes
  // /opt/qem/bin/qem, and C:\Qem\qem.exe becomes C:\Qem\bin\qem.
  const binaryPath = program.replace(/([\\/])[^\\/]+$/, '$1bin$1qem')
  const env = buildBackendEnv({ secret: 'secret', binaryPath, terminal, host, platform })
  // The secret is the same in every case, so it is added here and not in the table.
  expect(env).toEqual({ ...agent, QEM_SERVER__SECRET_KEY: 'secret' })
})

// Spaces around the value are dropped and a leading tilde stands for the home folder, with or
// without a slash after it. What is still not absolute is rejected. On Windows that includes \qem,
// which names no drive, while a network share is accepted.
test.each([
  ['linux', ' /data ', '/data'],
  ['linux', '~', '/home/ann'],
  ['linux', '~/qem', '/home/ann/qem'],
  ['linux', '~qem', '/home/ann/qem'],
  ['linux', 'qem', undefined],
  ['linux', ' ', undefined],
  ['win32', 'D:\\qem', 'D:\\qem'],
  ['win32', '\\\\server\\share\\qem', '\\\\server\\share\\qem'],
  ['win32', '\\qem', undefined],
] as const)('on %s the data folder "%s" becomes %s', (platform, value, expected) => {
  const env = { QEM_PATH_ROOT: value }
  expect(normalizePathRoot(env, platform, '/home/ann')).toBe(expected)
  // The function also corrects the environment it is given: it writes the cleaned value back, or
  // removes the variable when the value is unusable.
  expect(env).toEqual(expected ? { QEM_PATH_ROOT: expected } : {})
})

// A folder counts as present only if the whole entry matches, ignoring case: bin2 is not bin. If
// it is already first, the path keeps its spelling and the change is null. If it stands further
// back, that entry is removed and the folder is put in front as "moved", in the spelling of the
// argument.
test.each([
  ['C:\\Windows', 'C:\\Qem\\bin;C:\\Windows', 'added'],
  ['C:\\Qem\\bin2;C:\\Windows', 'C:\\Qem\\bin;C:\\Qem\\bin2;C:\\Windows', 'added'],
  ['c:\\qem\\BIN;C:\\Windows', 'c:\\qem\\BIN;C:\\Windows', null],
  ['C:\\Windows;C:\\a;C:\\qem\\bin', 'C:\\Qem\\bin;C:\\Windows;C:\\a', 'moved'],
])('in the search path %s the shims come first', (before, path, change) => {
  expect(putFirstOnPath('C:\\Qem\\bin', before)).toEqual({ path, change })
})
