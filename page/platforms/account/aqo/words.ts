import { useIntl } from 'react-intl'
import { buildSettings } from '../../../buildSettings'

/** What the platform tells its partners exists in these two languages only. */
export interface Words {
  en: string
  zh: string
}

export function useWords(): (words: Words) => string {
  const { locale } = useIntl()
  return ({ en, zh }) => (locale.startsWith('zh') ? zh : en)
}

/**
 * Where the web pages of a server begin, as people type its address, with or without a scheme. No
 * address stands for the platform's own server.
 */
export function toOrigin(server: string): string {
  const typed = server.trim()
  const address = /^https?:\/\//i.test(typed) ? typed : `https://${typed}`
  return new URL(URL.canParse(address) ? address : buildSettings.platformUrl).origin
}

/** Opens a page in the user's browser, if that can be done. */
export function openPage(address: string): void {
  hostBridge.openExternal(address).catch((error) => console.warn(`${address} stays shut:`, error))
}

/** Tells users what they earn for whom they bring along. */
export const invitePosterUrl = (server: string): string => `${toOrigin(server)}/invite-poster?tpl=3`
