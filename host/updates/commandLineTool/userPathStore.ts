import { execFile } from 'node:child_process'
import { promisify } from 'node:util'

interface StoredPath {
  type: 'REG_SZ' | 'REG_EXPAND_SZ'
  value: string
}

const run = promisify(execFile)
const powershell = (script: string) =>
  run('powershell.exe', ['-NoProfile', '-Command', script], { windowsHide: true })

/**
 * Reads the value as Base64, because plain output is converted to the console's code page, which
 * can't represent all letters.
 */
const readScript = `$ErrorActionPreference = 'Stop'; \
$key = [Microsoft.Win32.Registry]::CurrentUser.OpenSubKey('Environment'); \
if ($key.GetValueNames() -contains 'Path') { \
$value = $key.GetValue('Path', '', 'DoNotExpandEnvironmentNames'); \
[string]$key.GetValueKind('Path') + ' ' + \
[Convert]::ToBase64String([Text.Encoding]::Unicode.GetBytes($value)) }`

/** Notifies running programs, so that new terminals use the changed path at once. */
const broadcastScript = `$user32 = Add-Type -Name User32 -Namespace Qem -PassThru -MemberDefinition \
'[DllImport("user32.dll", CharSet = CharSet.Unicode)] public static extern IntPtr \
SendMessageTimeout(IntPtr window, uint message, UIntPtr wParam, string lParam, uint flags, \
uint timeout, out UIntPtr result);'; \
$result = [UIntPtr]::Zero; \
[void]$user32::SendMessageTimeout([IntPtr]0xffff, 0x1a, [UIntPtr]::Zero, 'Environment', 2, 5000, \
[ref]$result)`

/** Throws on unexpected output, because the value will be changed and written back. */
export function parseStoredPath(output: string): StoredPath {
  const answer = output.trim()
  if (answer === '') return { type: 'REG_EXPAND_SZ', value: '' }
  const [, expand, encoded] = answer.match(/^(Expand)?String ?([A-Za-z0-9+/]*=*)$/) ?? []
  if (encoded === undefined) throw new Error('The search path of this user could not be read.')
  return {
    type: expand ? 'REG_EXPAND_SZ' : 'REG_SZ',
    value: Buffer.from(encoded, 'base64').toString('utf16le'),
  }
}

/** Changes the user's search path in the registry. False when nothing had to change. */
export async function changeUserPath(change: (path: string) => string): Promise<boolean> {
  const { type, value } = parseStoredPath((await powershell(readScript)).stdout)
  const changed = change(value)
  if (changed === value) return false
  const names = ['HKCU\\Environment', '/v', 'Path', '/t', type]
  await run('reg', ['add', ...names, '/d', changed, '/f'], { windowsHide: true })
  return true
}

export async function announceUserPath(): Promise<void> {
  await powershell(broadcastScript).catch(() => {})
}
