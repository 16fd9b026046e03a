import { type Adapter, adapterFolder } from './installedAdapters'

// A configuration names adapters by paths, in the spelling of whoever wrote them: with "/" or "\",
// and with each "\" doubled inside double quotes.

/** The versions of an adapter that a configuration names anywhere. */
export function findReferencedVersions(configText: string, pkg: string): string[] {
  const named = new RegExp(`(?:^|[\\\\/])${pkg}[\\\\/]+(\\d+\\.\\d+\\.\\d+)(?=[\\\\/]|$)`, 'g')
  return [...new Set([...configText.matchAll(named)].flatMap(([, version]) => version ?? []))]
}

/** The versions that a configuration starts out of this application's own folder. */
export function findStartedVersions(text: string, userDataDir: string, pkg: string): string[] {
  const folder = adapterFolder(userDataDir, pkg)
  const started = text.split('\n').flatMap((line) => findEntry(line, folder)?.version ?? [])
  return [...new Set(started)]
}

/** Has a configuration start this version of an adapter where it started another one. */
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

/** The path of an adapter's program when a line holds nothing else, as an item of a list does. */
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
