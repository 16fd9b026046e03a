import { execFile } from 'node:child_process'
import { existsSync, statSync } from 'node:fs'
import { readdir } from 'node:fs/promises'
import { basename, dirname, join } from 'node:path'
import { promisify } from 'node:util'
import { app } from 'electron'
import { isNewerVersion } from '../../../bridge/versions'
import { findBackendCli } from '../../backend/backendCli'
import { buildToolEnv } from '../../backend/childEnvironment'
import { getQemConfigDir } from '../../backend/configYaml'
import { readTerminal } from '../../backend/terminal'
import { errorText } from '../../errors'
import { log } from '../../log'
import { ownAppImage } from '../../system/startProgram'
import { copyTool } from '../../updates/commandLineTool/install'

interface AdapterRuntime {
  cmd: string
  envs: Record<string, string>
}

/** Makes the application's executable run a script as Node would. */
export const scriptSwitch = { ELECTRON_RUN_AS_NODE: '1' }

const program = process.platform === 'win32' ? 'node.exe' : 'node'
/** Minimum size in bytes: smaller files are version managers' scripts, which need a terminal. */
const minProgramSize = 8192

let known: AdapterRuntime | null = null

/** Finds what can run adapters: a Node installation, else the application's own executable. */
export async function resolveAdapterNodeRuntime(): Promise<AdapterRuntime | null> {
  if (!known || !existsSync(known.cmd)) known = await findRuntime()
  return known
}

async function findRuntime(): Promise<AdapterRuntime | null> {
  const candidates = [await findCachedNode(), nodeBesideBackend(), ...commonNodePaths()]
  // The bare name comes last and is looked up on the search path.
  for (const candidate of [...candidates.filter(isProgram), program]) {
    const cmd = await askForPath(candidate)
    if (cmd && existsSync(cmd)) return { cmd: await copyOutOfAppImage(cmd), envs: {} }
  }
  const ownProgram = [macHelper(), process.execPath].find((path) => existsSync(path))
  if (!ownProgram) return null
  log.info('No node runtime found: adapters run on the runtime of the application itself')
  const appImage = ownAppImage()
  // The path that an AppImage answers lies in its own mount, which is gone by now.
  const isUsable = appImage && (await askForPath(appImage, scriptSwitch))
  return { cmd: isUsable ? appImage : ownProgram, envs: scriptSwitch }
}

/** On macOS, each start of the main program as Node would add an icon to the Dock. */
function macHelper(program = process.execPath): string {
  const helper = `${basename(program)} Helper`
  return join(dirname(program), '..', 'Frameworks', `${helper}.app`, 'Contents', 'MacOS', helper)
}

/**
 * Copies a program out of the AppImage, whose path changes with every start. The backend's
 * configuration needs a lasting path.
 */
async function copyOutOfAppImage(cmd: string): Promise<string> {
  if (!ownAppImage(process.env, cmd)) return cmd
  return copyTool(cmd, join(app.getPath('userData'), 'mcp', 'node'))
}

/** Newest Node version that a backend has downloaded for its extensions. */
async function findCachedNode(): Promise<string | undefined> {
  const folder = join(getQemConfigDir(), 'mcp-runtime', 'cache', 'pkg')
  const versionOf = (name: string) => name.match(/\d+/g)?.join('.') ?? ''
  const names = await readdir(folder).catch(() => [])
  return names
    .filter((name) => name.startsWith('node-'))
    .sort((a, b) => (isNewerVersion(versionOf(a), versionOf(b)) ? -1 : 1))
    .map((name) => join(folder, name, 'bin', program))
    .find((path) => existsSync(path))
}

function nodeBesideBackend(): string | undefined {
  const backend = findBackendCli()
  return backend && join(dirname(backend), program)
}

function commonNodePaths(): string[] {
  const { LOCALAPPDATA } = process.env
  if (process.platform !== 'win32') {
    return ['/usr/local/bin/node', '/opt/homebrew/bin/node', '/usr/bin/node']
  }
  return LOCALAPPDATA ? [join(LOCALAPPDATA, 'Qem', 'node', program)] : []
}

function isProgram(path: string | undefined): path is string {
  if (!path) return false
  try {
    const status = statSync(path)
    return process.platform === 'win32' || (status.isFile() && status.size >= minProgramSize)
  } catch {
    return false
  }
}

/** Checks that the runtime works, and returns its real path. */
async function askForPath(candidate: string, envs = {}): Promise<string | undefined> {
  try {
    const script = 'process.stdout.write(process.execPath)'
    const env = { ...buildToolEnv({ terminal: await readTerminal() }), ...envs }
    const options = { timeout: 5000, windowsHide: true, env }
    const { stdout } = await promisify(execFile)(candidate, ['-e', script], options)
    return stdout.trim()
  } catch (error) {
    log.warn(`Could not resolve a node runtime via ${candidate}: ${errorText(error)}`)
    return undefined
  }
}
