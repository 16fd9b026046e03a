import { validateExtensionCommand } from './allowedPrograms'
import { joinCommandLine } from './commandLine'
import type { ExtensionConfig } from './extensionConfig'
import { InstallLinkError } from './installLinkError'

const readQuery = (link: string) => new URL(link).searchParams

export const extensionNameFromUrl = (link: string): string =>
  readQuery(link).get('name') || 'Unknown Extension'

/** The server's address, or null when the link installs a program. */
export const getExtensionDeeplinkUrl = (link: string): string | null =>
  readQuery(link).get('url') || null

/** The program that the link installs, followed by its arguments. */
export function getExtensionDeeplinkWords(link: string): [cmd: string, ...args: string[]] {
  const query = readQuery(link)
  return [query.get('cmd') ?? '', ...query.getAll('arg')]
}

/** The address or command line that the link installs, for the user to judge. */
export function parseExtensionDeeplinkCommand(link: string): string {
  const [cmd, ...args] = getExtensionDeeplinkWords(link)
  return getExtensionDeeplinkUrl(link) ?? (cmd && joinCommandLine(cmd, args))
}

/** Splits a `key=value` text at its first "=". */
function splitEntry(entry: string): [key: string, value: string] {
  const [key = ''] = entry.split('=', 1)
  return [key, entry.slice(key.length + 1)]
}

/** The extension that a link describes. Its environment variables have names, but no values yet. */
export function parseInstallLink(link: string): ExtensionConfig {
  const { protocol } = new URL(link)
  if (protocol !== 'qem:') {
    throw new InstallLinkError(
      'Invalid Protocol',
      'Invalid protocol: URL must use the qem:// scheme',
    )
  }
  const query = readQuery(link)
  const name = query.get('name')
  if (!name?.trim()) {
    throw new InstallLinkError('Missing Field', "The link is missing required field 'name'")
  }
  const timeout = query.get('timeout') ?? ''
  const variables = query.getAll('env').map((entry) => [splitEntry(entry)[0], ''])
  const shared = {
    name,
    description: query.get('description') ?? '',
    timeout: /^\d+$/.test(timeout) ? Number(timeout) : 300,
    envs: variables.length ? Object.fromEntries(variables) : undefined,
    installation_notes: query.get('installation_notes') || undefined,
  }

  const uri = getExtensionDeeplinkUrl(link)
  if (uri) {
    const headers = query.getAll('header').map((entry) => {
      const [key, value] = splitEntry(entry)
      return [key, decodeURIComponent(value)]
    })
    return {
      type: 'streamable_http',
      uri,
      ...shared,
      headers: headers.length ? Object.fromEntries(headers) : undefined,
    }
  }
  const [cmd, ...args] = getExtensionDeeplinkWords(link)
  validateExtensionCommand(cmd, args)
  return { type: 'stdio', cmd, args, ...shared }
}
