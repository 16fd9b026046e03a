// Chooses what runs the application: Electron, or its stand-in over Chromium.
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { ensureChromium } from './chromium.mjs'
import { hasSandbox } from './hasSandbox.mjs'
import { fail, root, run } from './setup.mjs'

const folder = join(root, 'node_modules', 'electron')
const programs = join(folder, 'dist')
const pathFile = join(folder, 'path.txt')
/** Long enough for a slow line: the archive has some 120 MB. */
const longestDownloadMs = 3_600_000

function findElectron() {
  if (!existsSync(pathFile)) return undefined
  const program = join(programs, readFileSync(pathFile, 'utf8'))
  return existsSync(program) ? program : undefined
}

/**
 * Unpacks the fetched archive with the system's own `tar`. Electron's unpacker needs a library that
 * a fresh Windows lacks, and Smart App Control may block it.
 */
async function unpackOnWindows() {
  const require = createRequire(join(folder, 'package.json'))
  const { downloadArtifact } = await import(pathToFileURL(require.resolve('@electron/get')).href)
  const archive = await downloadArtifact({
    version: require('./package.json').version,
    artifactName: 'electron',
    checksums: require('./checksums.json'),
  })
  mkdirSync(programs, { recursive: true })
  const tar = join(process.env.SystemRoot ?? 'C:\\Windows', 'System32', 'tar.exe')
  if (run(tar, ['-xf', archive, '-C', programs])) writeFileSync(pathFile, 'electron.exe')
}

/**
 * Lets sandboxed processes read Electron's folder. Where another program has left an entry in the
 * permissions of the user's folder, Electron would end without a word.
 */
function grantSandboxAccess() {
  const grant = ['/grant', '*S-1-15-2-2:(OI)(CI)(RX)']
  run('icacls.exe', [programs, ...grant], { stdio: 'ignore' })
}

async function fetchElectron() {
  console.log('Fetching Electron (120 MB)…')
  // Electron's download would ignore the proxy that npm uses.
  const env = { ...process.env, ELECTRON_GET_USE_PROXY: '1' }
  const options = { env, timeout: longestDownloadMs }
  const isFetched = run(process.execPath, ['node_modules/electron/install.js'], options)
  if (process.platform !== 'win32') return
  if (!isFetched) await unpackOnWindows().catch((error) => console.error(error.message))
  grantSandboxAccess()
}

/**
 * Returns the path of Electron's program, or undefined where it can't be installed. `QEM_RUNTIME`
 * (electron or chromium) overrides the choice of runtime.
 */
export async function ensureElectron() {
  const asked = process.env.QEM_RUNTIME
  if (asked === 'chromium') return undefined
  if (!findElectron()) await fetchElectron()
  const electron = findElectron()
  if (electron) return electron
  const advice =
    'Electron could not be fetched: see the lines above. Behind a proxy set HTTPS_PROXY; where ' +
    'GitHub is out of reach, name a mirror in ELECTRON_MIRROR.'
  if (asked) fail(advice)
  console.log(advice)
  return undefined
}

function hasDisplay() {
  if (process.platform !== 'linux') return true
  return Boolean(process.env.DISPLAY || process.env.WAYLAND_DISPLAY)
}

/**
 * Chooses what runs the application: Electron where it is available and there is a display, else
 * its stand-in over Chromium.
 */
export async function ensureRuntime() {
  const electron = process.env.QEM_RUNTIME || hasDisplay() ? await ensureElectron() : undefined
  if (electron)
    return { kind: 'electron', program: electron, args: hasSandbox() ? [] : ['--no-sandbox'] }
  console.log('Qem runs on a Chromium in place of Electron: dev/desktop/README.md tells more.')
  return { kind: 'chromium', chromium: ensureChromium() }
}
