import { type BrowserWindow, dialog, shell } from 'electron'
import { knownSchemes, refusedSchemes } from '../../bridge/linkSchemes'
import type { ExternalLinkResult, UnaskedLink } from '../../bridge/records/system'
import { handle } from '../bridge'
import { appLocale } from '../settings/appLocale'
import { closestTranslation } from '../settings/closestTranslation'
import { externalLinkTexts } from './externalLinkTexts'
import { openInChrome } from './openInChrome'

/**
 * Opens a link outside the application. Asks the user first if the scheme is unusual or if nobody
 * has clicked the link.
 */
export async function openExternalLink(
  link: string,
  parent?: BrowserWindow,
  locale?: string,
  unasked?: UnaskedLink,
): Promise<ExternalLinkResult> {
  if (!URL.canParse(link)) return 'blocked'
  const { protocol, href } = new URL(link)
  if (refusedSchemes.has(protocol)) return 'blocked'
  if (unasked === 'refuse') return 'cancelled'
  const mustAsk = unasked === 'ask' || !knownSchemes.has(protocol)
  if (mustAsk && !(await askToOpen(href, protocol, parent, locale))) return 'cancelled'
  await shell.openExternal(href)
  return 'opened'
}

/** `href` is the encoded address: in the link as given, line breaks could add words of its own. */
async function askToOpen(
  href: string,
  protocol: string,
  parent: BrowserWindow | undefined,
  locale: string | undefined,
): Promise<boolean> {
  const texts = externalLinkTexts[closestTranslation(locale)]
  const question = {
    type: 'warning' as const,
    title: texts.title,
    message: texts.message.replace('{protocol}', protocol),
    detail: texts.detail.replace('{href}', () => href),
    buttons: [texts.cancel, texts.open],
    defaultId: 0,
    cancelId: 0,
  }
  const { response } = parent
    ? await dialog.showMessageBox(parent, question)
    : await dialog.showMessageBox(question)
  return response === 1
}

export function registerExternalLinks(): void {
  handle('openExternal', (sender, link, unasked) =>
    openExternalLink(link, sender, appLocale(), unasked),
  )
  handle('openInChrome', (_sender, link) => openInChrome(link))
}
