// `npm run package`: builds the installable application for this system in dist/. QEM_BINARY names
// the backend program to include. With `--unpacked FOLDER` it builds only the folder that would be
// installed.
import { spawnSync } from 'node:child_process'
import {
  chmodSync,
  cpSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  rmSync,
  writeFileSync,
} from 'node:fs'
import { tmpdir } from 'node:os'
import { dirname, join, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'
import { parseArgs } from 'node:util'
import { macIdentity, packageConfig } from './packageConfig.mjs'
import { ensureElectron } from './runtime.mjs'
import { ensurePackages, fail } from './setup.mjs'

const root = fileURLToPath(new URL('..', import.meta.url))
const isWindows = process.platform === 'win32'
const { unpacked } = parseArgs({ options: { unpacked: { type: 'string' } } }).values

/** Lists the backend, and the tools that it falls back on where the user has none installed. */
function backendFiles() {
  const { QEM_BINARY } = process.env
  if (!QEM_BINARY || !existsSync(QEM_BINARY)) {
    fail('Name the backend program that the package brings along in QEM_BINARY.')
  }
  const folder = dirname(resolve(QEM_BINARY))
  const tools = isWindows ? ['node.exe', 'uv.exe', 'uvx.exe', 'npx.cmd'] : ['node']
  return [
    { from: resolve(QEM_BINARY), to: isWindows ? 'bin/qem.exe' : 'bin/qem' },
    ...tools
      .map((name) => ({ from: join(folder, name), to: `bin/${name}` }))
      .filter(({ from }) => existsSync(from)),
  ]
}

/** Packages the Chromium stand-in for this computer, where Electron can't be fetched. */
function makeStandIn(build) {
  if (process.platform !== 'linux') fail('Electron could not be fetched.')
  const folder = mkdtempSync(join(tmpdir(), 'qem-runtime-'))
  cpSync(join(root, 'dev/desktop/packaged.sh'), join(folder, 'electron'))
  chmodSync(join(folder, 'electron'), 0o755)
  cpSync(join(build, 'dev/desktop.cjs'), join(folder, 'desktop.cjs'))
  return folder
}

function findIdentity() {
  if (process.platform !== 'darwin') return undefined
  const args = ['find-identity', '-v', '-p', 'codesigning']
  return macIdentity(process.env, spawnSync('security', args, { encoding: 'utf8' }).stdout)
}

ensurePackages()
const extraResources = backendFiles()
const { build: buildApplication } = await import('./build.mjs')
const { build } = await import('electron-builder')
const folder = await buildApplication()
const electronDist = (await ensureElectron()) ? undefined : makeStandIn(folder)
const output = unpacked ? resolve(unpacked) : join(root, 'dist')

// Without this file, Node would apply the repository's package.json to a backend that is a script.
mkdirSync(output, { recursive: true })
writeFileSync(join(output, 'package.json'), '{}')

try {
  await build({
    projectDir: folder,
    dir: Boolean(unpacked || electronDist),
    publish: 'never',
    config: packageConfig({ output, electronDist, extraResources, identity: findIdentity() }),
  })
} finally {
  if (electronDist) rmSync(electronDist, { recursive: true })
}
