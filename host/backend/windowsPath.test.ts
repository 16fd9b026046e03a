/*
 * Feeds the parser a listing in the form that `reg query` prints, and checks that the reader falls
 * back to null when its command can't be started.
 */
import { expect, test, vi } from 'vitest'
import { parseWindowsPath, readWindowsPath } from './windowsPath'

test('the paths of the computer and the user are joined, and their variables filled in', () => {
  const output = [
    '',
    'HKEY_LOCAL_MACHINE\\SYSTEM\\CurrentControlSet\\Control\\Session Manager\\Environment',
    '    Path    REG_EXPAND_SZ    %SystemRoot%\\system32;C:\\Program Files (x86)\\Git\\cmd',
    '',
    '',
    'HKEY_CURRENT_USER\\Environment',
    '    PATH    REG_SZ    %userprofile%\\工具;%GONE%\\bin',
    '',
  ].join('\r\n')
  // Both names differ in case from those in the listing, so the lookup has to ignore case. `GONE`
  // is left out on purpose: an unknown variable keeps its text.
  const host = { SYSTEMROOT: 'C:\\Windows', USERPROFILE: 'C:\\Users\\Ann' }
  expect(parseWindowsPath(output, host)).toBe(
    'C:\\Windows\\system32;C:\\Program Files (x86)\\Git\\cmd;C:\\Users\\Ann\\工具;%GONE%\\bin',
  )
  // No line matches, so the joined result is empty, which `readWindowsPath` turns into null.
  expect(parseWindowsPath('ERROR: Access is denied.', host)).toBe('')
})

test('where a policy forbids `cmd.exe`, windows open without its answer', async () => {
  // Starting any program then throws.
  vi.stubEnv('PATH', process.execPath)
  expect(await readWindowsPath()).toBeNull()
})
