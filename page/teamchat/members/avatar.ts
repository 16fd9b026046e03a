import * as buildSettings from '../../../bridge/buildSettings'
import type { Person } from './members'

const palette = [
  '#8b93a7',
  '#5b9bd5',
  '#c88b5a',
  '#7f8ba3',
  '#9b8ec4',
  '#5aa89b',
  '#b57f8d',
] as const

/** Picks a colour that is always the same for the same key. */
export function pickColour(key: string, colours: readonly [string, ...string[]]): string {
  let hash = 0
  for (let at = 0; at < key.length; at++) hash = (hash * 31 + key.charCodeAt(at)) % 2 ** 32
  return colours[hash % colours.length] ?? colours[0]
}

export const avatarColour = (key: string) => pickColour(key, palette)

/** Avatar letter: a name's first character, but the last of a Chinese name, which differs more. */
export function avatarInitials(name: string): string {
  const characters = [...name.trim()]
  const isChinese = characters.some((character) => /[\u4E00-\u9FA5]/.test(character))
  return (isChinese ? characters.at(-1) : characters[0]?.toUpperCase()) ?? '?'
}

const mostAddresses = 500
const addresses = new Map<string, string>()

/**
 * The platform signs the addresses of pictures anew each time. Reusing each picture's first address
 * keeps it in the browser's cache.
 */
function stableAvatarUrl(uid: string, version: string, address: string): string {
  const key = `${uid}|${version}`
  const known = addresses.get(key)
  if (known) return known
  if (addresses.size >= mostAddresses) addresses.clear()
  addresses.set(key, address)
  return address
}

export const defaultAvatarUrl = `${buildSettings.platformUrl}/assets/img/avatar.png`

/** Address of a member's picture. */
export function findAvatarUrl(uid: string, member?: Person): string {
  const { avatar_url = '', avatar = '' } = member ?? {}
  const given = avatar_url.trim()
  if (given) {
    const isAbsolute = /^https?:\/\//i.test(given)
    const address = isAbsolute ? given : `${buildSettings.platformUrl}/${given.replace(/^\/+/, '')}`
    return stableAvatarUrl(uid, avatar || uid, address)
  }
  const version = avatar.trim()
  if (!version) return defaultAvatarUrl
  const query = new URLSearchParams({ type: 'avatar', id: uid, v: version.slice(-6) })
  return `${buildSettings.platformUrl}/file?${query}`
}
