import { isWindowsPlatform, splitCommandLine } from './commandLine'
import { getExtensionDeeplinkUrl, getExtensionDeeplinkWords } from './readInstallLink'

/** Whether an extension link installs after a plain question, after a warning, or not at all. */
export type ExtensionTrust = 'trusted' | 'untrusted' | 'blocked'

const webAddress = (text: string) =>
  /^https?:/i.test(text) && URL.canParse(text) ? new URL(text) : undefined

/** An entry allows its own address and the paths below it. */
function allowsAddress(entry: string, address: string): boolean {
  const allowed = webAddress(entry)
  const wanted = webAddress(address)
  if (!allowed || !wanted || allowed.origin !== wanted.origin) return false
  if (allowed.search) return allowed.href === wanted.href
  const folder = allowed.pathname.replace(/\/*$/, '/')
  return `${wanted.pathname}/`.startsWith(folder)
}

/** An entry allows command lines that start with the same words. */
function allowsCommand(entry: string, command: readonly string[]): boolean {
  const words = splitCommandLine(entry, isWindowsPlatform())
  return words.length > 0 && words.every((word, index) => word === command[index])
}

/** Whether one entry of the administrator's allowlist covers the link. */
export function isAllowedBy(entry: string, link: string): boolean {
  const address = getExtensionDeeplinkUrl(link)
  return address
    ? allowsAddress(entry.trim(), address)
    : allowsCommand(entry, getExtensionDeeplinkWords(link))
}

/**
 * Checks a link against the administrator's allowlist. An empty list allows every link; when the
 * list can't be loaded, the user gets a warning.
 */
export async function checkExtensionTrust(link: string): Promise<ExtensionTrust> {
  if (appConfig.get('QEM_ALLOWLIST_WARNING')) return 'untrusted'
  try {
    const entries = await hostBridge.getAllowedExtensions()
    const isTrusted = entries.length === 0 || entries.some((entry) => isAllowedBy(entry, link))
    return isTrusted ? 'trusted' : 'blocked'
  } catch (error) {
    console.error('Error checking allowlist:', error)
    return 'untrusted'
  }
}
