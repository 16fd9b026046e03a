import { type Adapter, adapterFolder } from './installedAdapters'

// Paths of adapters in a configuration may be written with "/" or "\", and within double quotes
// each "\" is doubled.

/** All versions of an adapter that the text mentions. */
export function findReferencedVersions(configText: string, pkg: string): string[] {
  const named = new RegExp(`(?:^|[\\\\/])${pkg}[\\\\/]+(\\d+\\.\\d+\\.\\d+)(?=[\\\\/]|$)`, 'g')
  return [...new Set([...configText.matchAll(named)].flatMap(([, version]) => version ?? []))]
}

/** Versions that the configuration starts from this application's own folder. */
export function findStartedVersions(text: string, userDataDir: string, pkg: string): string[] {
  const folder = adapterFolder(userDataDir, pkg)
  const started = text.split('\n').flatMap((line) => findEntry(line, folder)?.version ?? [])
  return [...new Set(started)]
}

/** Replaces other versions of an adapter by this one in the configuration. */
export function rewireAdapterConfig(
  text: string,
  userDataDir: string,
  { pkg, version }: Adapter,
): { text: string; replaced: string[] } {
  const folder = adapterFolder(userDataDir, pkg)
  const replaced: string[] = []
  const lines = text.split('\n').map((line) => {
    const entry = findEntry(line, folder)
    if (!entry || entry.version === version) return line
    const path = entry.before + entry.version + entry.after
    replaced.push(path)
    return line.replace(path, () => entry.before + version + entry.after)
  })
  return { text: lines.join('\n'), replaced }
}

interface Entry {
  before: string
  version: string
  after: string
}

const entryPath =
  /^(?<before>.+[\\/])(?<version>\d+\.\d+\.\d+)(?<after>[\\/]+package[\\/]+server\.js)$/

/** Finds the path of an adapter's program, if the line contains nothing else (as in a list). */
function findEntry(line: string, adapterFolder: string): Entry | undefined {
  const value = line
    .trim()
    .replace(/^-\s*/, '')
    .replace(/^['"]|['"]$/g, '')
  const { before = '', version = '', after = '' } = entryPath.exec(value)?.groups ?? {}
  return comparable(before) === comparable(`${adapterFolder}/`)
    ? { before, version, after }
    : undefined
}

function comparable(folder: string): string {
  const path = folder.replace(/[\\/]+/g, '/')
  return process.platform === 'win32' ? path.toLowerCase() : path
}
