import { expect, test } from 'vitest'
import { buildBackendEnv, programSearch } from './childEnvironment'
import { normalizePathRoot } from './pathRoot'
import { putFirstOnPath } from './windowsShims'

test('the search path begins with the backend’s own folder, then the host’s and the terminal’s', () => {
  const backend = {
    secret: 'secret',
    binaryPath: '/opt/qem/bin/qem',
    loginShellPath: '/opt/homebrew/bin',
  }
  const host = { HOME: '/home/ann', PATH: '/usr/bin', QEM_SERVER__SECRET_KEY: 'other' }
  expect(buildBackendEnv(backend, host, 'linux')).toEqual({
    HOME: '/home/ann',
    PATH: '/opt/qem/bin:/usr/bin:/opt/homebrew/bin',
    QEM_SERVER__SECRET_KEY: 'secret',
  })
})

test('on Windows there is only one PATH variable, whatever its letter case', () => {
  const backend = { secret: 'secret', binaryPath: 'C:\\Qem\\bin\\qem.exe' }
  const host = {
    HOME: 'C:\\Users\\Ann',
    PATH: 'C:\\Windows',
    APPDATA: 'D:\\Roaming',
    [programSearch.name]: programSearch.hostValue,
  }
  expect(buildBackendEnv(backend, host, 'win32')).toEqual({
    HOME: 'C:\\Users\\Ann',
    USERPROFILE: 'C:\\Users\\Ann',
    APPDATA: 'D:\\Roaming',
    LOCALAPPDATA: 'C:\\Users\\Ann\\AppData\\Local',
    Path: 'C:\\Qem\\bin;C:\\Windows',
    QEM_SERVER__SECRET_KEY: 'secret',
  })
})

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
  expect(env).toEqual(expected ? { QEM_PATH_ROOT: expected } : {})
})

test.each([
  ['C:\\Windows', 'C:\\Qem\\bin;C:\\Windows', 'added'],
  ['C:\\Qem\\bin2;C:\\Windows', 'C:\\Qem\\bin;C:\\Qem\\bin2;C:\\Windows', 'added'],
  ['c:\\qem\\BIN;C:\\Windows', 'c:\\qem\\BIN;C:\\Windows', null],
  ['C:\\Windows;C:\\a;C:\\qem\\bin', 'C:\\Qem\\bin;C:\\Windows;C:\\a', 'moved'],
])('in the search path %s the shims come first', (before, path, change) => {
  expect(putFirstOnPath('C:\\Qem\\bin', before)).toEqual({ path, change })
})
